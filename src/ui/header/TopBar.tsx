import type {ReactNode} from 'react';
import {Platform, type StyleProp, type ViewStyle} from 'react-native';
import styled from '#/ui/theme/styled';
import {inset, sizing, theme} from '#/ui/theme/tokens';

const Bar = styled.View`
  height: ${sizing(16)}px;
  border-bottom-width: 1px;
  border-bottom-color: ${theme.alt1};
`;
/** As high as the bar: a button that is higher than its content box then moves nobody. */
const Row = styled.View`
  flex-direction: row;
  align-items: center;
  height: ${sizing(16)}px;
  padding: ${inset.m};
`;
const Slot = styled.View`
  flex-direction: row;
`;

/** A browser would let a long button reach over the title. */
const WHOLE: object = Platform.OS === 'web' ? {minWidth: 'max-content'} : {};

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
  return (
    <Bar style={style}>
      <Row>
        <Slot style={!flexRight && {flex: 1.5}}>{leftSlot}</Slot>
        {middleSlot && (
          <Slot style={{flex: hasLongTitle ? 6 : 2, justifyContent: 'center'}}>{middleSlot}</Slot>
        )}
        <Slot style={[{flex: 1.5, justifyContent: 'flex-end'}, !flexRight && WHOLE]}>
          {rightSlot}
        </Slot>
      </Row>
      {footerSlot}
    </Bar>
  );
}
