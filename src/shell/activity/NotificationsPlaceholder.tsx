import {View} from 'react-native';
import ListContent from '#/ui/surfaces/ListContent';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';

const Bar = styled.View<{$width: string}>`
  width: ${({$width}) => $width};
  height: ${sizing(4)}px;
  margin: ${space.xs} 0;
  background-color: ${theme.alt2};
`;
const Picture = styled.View`
  width: ${sizing(12)}px;
  height: ${sizing(12)}px;
  border-radius: ${sizing(6)}px;
  background-color: ${theme.alt2};
`;
const Page = styled.View`
  padding: ${space.m} ${space.s};
`;

const ROWS = Array.from({length: 10}, (_, i) => i);

/** Stands where the feed will be. */
export const NotificationsPlaceholder = () => (
  <Page aria-busy>
    <Bar $width="25%" />
    {ROWS.map(row => (
      <ListContent
        key={row}
        leftSlot={<Picture />}
        middleSlot={
          <View style={{width: '100%'}}>
            <Bar $width="80%" />
            <Bar $width="25%" />
          </View>
        }
      />
    ))}
  </Page>
);
