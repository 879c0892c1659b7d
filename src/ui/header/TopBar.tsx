import type {ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';

const Bar = styled.View`
  height: ${sizing(16)}px;
  border-bottom-width: 1px;
  border-bottom-color: ${theme.alt1};
`;
/** Around the row, since phones reckon a share of a row's width with the row's own padding. */
const Edges = styled.View`
  padding: 0 ${space.m};
`;
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  height: ${sizing(16)}px;
`;
/** With room for the largest texts: iPhones leave out a line that doesn't fit. */
const Slot = styled.View`
  flex-direction: row;
  margin: -${space.xl} 0;
`;

/** Of the row, in %, on either side of the title, which so stands in the middle. */
const SIDE_WIDTH = 30;
const SIDE_WIDTH_FOR_LONG_TITLE = 17;

type Props = {
  leftSlot?: ReactNode;
  middleSlot?: ReactNode;
  rightSlot?: ReactNode;
  /** Below the row. */
  footerSlot?: ReactNode;
  /** Leaves to the others what the left slot doesn't fill. */
  flexRight?: boolean;
  /** Gives most of the row to the middle. It gets that anyway where nothing stands on the right. */
  hasLongTitle?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The bar at the top of a screen. */
export default function TopBar({
  leftSlot,
  middleSlot,
  rightSlot,
  footerSlot,
  flexRight = false,
  hasLongTitle = !rightSlot,
  style,
}: Props) {
  const titleSideWidth = hasLongTitle ? SIDE_WIDTH_FOR_LONG_TITLE : SIDE_WIDTH;
  const sideWidth = middleSlot ? titleSideWidth : 50;
  // The title gives way to a long label: squeezed, that would break in mid-word.
  const leftStyle: ViewStyle = {flexGrow: 1, flexShrink: middleSlot ? 0 : 1};
  const rightStyle: ViewStyle = flexRight
    ? {flex: 1}
    : {minWidth: `${sideWidth}%`, maxWidth: '70%'};
  return (
    <Bar style={style}>
      <Edges>
        <Row>
          <Slot style={!flexRight && leftStyle}>{leftSlot}</Slot>
          {middleSlot && (
            <Slot
              style={{flexShrink: 1, width: `${100 - 2 * sideWidth}%`, justifyContent: 'center'}}
            >
              {middleSlot}
            </Slot>
          )}
          <Slot style={[{justifyContent: 'flex-end'}, rightStyle]}>{rightSlot}</Slot>
        </Row>
      </Edges>
      {footerSlot}
    </Bar>
  );
}
