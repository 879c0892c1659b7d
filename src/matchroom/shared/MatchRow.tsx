import {Children, Fragment, isValidElement, type ReactNode} from 'react';
import {View} from 'react-native';
import Divider from '#/ui/surfaces/Divider';
import ListContent from '#/ui/surfaces/ListContent';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import {Subtitle} from '#/ui/text/TextBlock';
import styled from '#/ui/theme/styled';
import {sizing, space, white} from '#/ui/theme/tokens';

export const PICTURE_SIZE = sizing(12);

const Name = styled(Text).attrs({size: 'large', weight: 'bold', numberOfLines: 1})<{
  $isOut: boolean;
}>`
  max-width: 100%;
  color: ${({$isOut, ...props}) => ($isOut ? white.disabled : white.full)(props)};
`;
const Notice = styled(Heading).attrs({size: 6})`
  text-align: center;
  margin-bottom: ${space.s};
`;

interface RowProps {
  picture?: ReactNode;
  title?: string;
  subtitle?: string;
  /** No longer to be chosen. */
  isOut?: boolean;
  endSlot?: ReactNode;
}

/** A map, a location or a player, with what can be done about it. */
export const MatchRow = ({picture, title, subtitle, isOut = false, endSlot}: RowProps) => (
  <ListContent
    testID={`row-${title}`}
    leftSlot={picture}
    middleSlot={
      <>
        <Name $isOut={isOut}>{title}</Name>
        {subtitle ? <Subtitle>{subtitle}</Subtitle> : null}
      </>
    }
    rightSlot={endSlot}
  />
);

/** What the captains choose from. Those who only watch are told so in the heading. */
export const ChoiceList = ({heading, children}: {heading?: string; children: ReactNode}) => (
  <View>
    {heading ? <Notice>{heading}</Notice> : null}
    {Children.toArray(children).map((row, i) => (
      <Fragment key={isValidElement(row) ? row.key : i}>
        {i > 0 && <Divider />}
        {row}
      </Fragment>
    ))}
  </View>
);
