import {Children, Fragment, isValidElement, type ReactNode} from 'react';
import {View} from 'react-native';
import Divider from '#/ui/surfaces/Divider';
import ListContent from '#/ui/surfaces/ListContent';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';

export const MATCH_IMAGE_SIZE = sizing(12);

const Name = styled(Text).attrs({size: 'large', weight: 'bold', numberOfLines: 1})<{
  $isUnavailable: boolean;
}>`
  max-width: 100%;
  color: ${({$isUnavailable, ...props}) => ($isUnavailable ? white.disabled : white.full)(props)};
`;
const ChoiceListHeading = styled(Heading).attrs({size: 6})`
  text-align: center;
  margin-bottom: ${space.s};
`;

interface RowProps {
  image?: ReactNode;
  title?: string;
  subtitle?: string;
  /** Whether this entry can no longer be chosen. */
  isUnavailable?: boolean;
  endSlot?: ReactNode;
}

/** A row for a map, a location or a player, with an optional button or other content at its end. */
export const MatchRow = ({image, title, subtitle, isUnavailable = false, endSlot}: RowProps) => (
  <ListContent
    testID={`row-${title}`}
    leftSlot={image}
    middleSlot={
      <>
        <Name $isUnavailable={isUnavailable}>{title}</Name>
        {subtitle ? <Subtitle>{subtitle}</Subtitle> : null}
      </>
    }
    rightSlot={endSlot}
  />
);

/** The options that captains choose from. The heading tells other users who is choosing. */
export const ChoiceList = ({heading, children}: {heading?: string; children: ReactNode}) => (
  <View>
    {heading ? <ChoiceListHeading>{heading}</ChoiceListHeading> : null}
    {Children.toArray(children).map((row, i) => (
      <Fragment key={isValidElement(row) ? row.key : i}>
        {i > 0 && <Divider />}
        {row}
      </Fragment>
    ))}
  </View>
);
