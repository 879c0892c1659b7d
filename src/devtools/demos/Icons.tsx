/*
 * Collects image tables in one object, then renders a section per table and a cell per image.
 * Captions and labels are the keys of these objects, so they match the names used in code.
 */
import {ScrollView} from 'react-native';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import {leagueImages, levelImages} from '#/ui/media/rankImages';
import {regionFlags} from '#/ui/media/regionFlags';
import * as systemIcons from '#/ui/media/systemIcons';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {sizing} from '#/ui/theme/tokens';
import {Section} from '../Section';

/**
 * `defaultAvatar` is a single image, while the rest are treated as tables. Any other export of
 * `systemIcons` becomes a section too, so it must be an object of images.
 */
const {defaultAvatar, ...tables} = systemIcons;

const TABLES = {appIcons, ...tables, levelImages, leagueImages, regionFlags};

const Grid = styled.View`
  flex-flow: row wrap;
`;
const Cell = styled.View`
  width: 25%;
  align-items: center;
  padding: ${sizing(2)}px 0;
`;
const Name = styled(Text).attrs({size: 'small', numberOfLines: 2})`
  text-align: center;
`;

/** Shows all images that the code refers to by a key, except the flags of countries. */
export default function Icons() {
  // The avatar is wrapped in a table with one entry, so that the nested loops can treat it like
  // the others.
  return (
    <ScrollView>
      {Object.entries({...TABLES, defaultAvatar: {defaultAvatar}}).map(([table, images]) => (
        <Section key={table} caption={table}>
          <Grid>
            {Object.entries(images).map(([name, image]) => (
              <Cell key={name}>
                <Icon source={image} size={sizing(8)} />
                <Name>{name}</Name>
              </Cell>
            ))}
          </Grid>
        </Section>
      ))}
    </ScrollView>
  );
}
