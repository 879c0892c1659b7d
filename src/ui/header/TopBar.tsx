import type {ReactNode} from 'react';
import type {StyleProp, ViewStyle} from 'react-native';
import styled from '#/ui/theme/styled';
import {sizing, space, theme} from '#/ui/theme/tokens';

export const TOP_BAR_HEIGHT = sizing(16);

const Bar = styled.View`
  height: ${TOP_BAR_HEIGHT}px;
  border-bottom-width: 1px;
  border-bottom-color: ${theme.alt1};
`;
/**
 * This padding can't be part of `Row`. The slots in `Row` have widths in percent, and phones would
 * calculate these widths from the row including its padding.
 */
const Edges = styled.View`
  padding: 0 ${space.m};
`;
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  height: ${TOP_BAR_HEIGHT}px;
`;
/**
 * The negative margin lets the slot be taller than the row. Otherwise, iOS would hide lines of very
 * large text.
 */
const Slot = styled.View`
  flex-direction: row;
  margin: -${space.xl} 0;
`;

/** Width on each side of the title, in percent of the row. Equal sides keep the title centered. */
const SIDE_WIDTH = 30;
const SIDE_WIDTH_FOR_LONG_TITLE = 17;

type Props = {
  leftSlot?: ReactNode;
  middleSlot?: ReactNode;
  rightSlot?: ReactNode;
  /** Shown below the row. */
  footerSlot?: ReactNode;
  /** Whether the right slot fills all the space that the left slot doesn't need. */
  flexRight?: boolean;
  /** Whether the title gets most of the width. True by default if the right slot is empty. */
  hasLongTitle?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** The bar at the top of a screen, with a title between two slots for buttons. */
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
  // Don't shrink the left slot next to a title, because a long label would break in the middle of a
  // word. The title shrinks instead.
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
