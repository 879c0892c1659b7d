import type {ReactNode} from 'react';
import {type GestureResponderEvent, type StyleProp, StyleSheet, type ViewStyle} from 'react-native';
import {getAccessibilityProps} from '#/ui/controls/getAccessibilityProps';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {interaction, sizing, space, theme} from '#/ui/theme/tokens';
import {MIN_TOUCH_SIZE} from './touchTarget';

const Touch = styled.TouchableHighlight`
  border-radius: ${sizing(1)}px;
`;
const Row = styled.View<{$isPressable: boolean; $isTopAligned: boolean}>`
  flex-direction: row;
  align-items: ${({$isTopAligned}) => ($isTopAligned ? 'flex-start' : 'center')};
  ${({$isPressable}) => ($isPressable ? `min-height: ${MIN_TOUCH_SIZE}px;` : '')}
`;
const Left = styled.View`
  padding-end: ${space.s};
`;
const Middle = styled.View`
  flex: 1;
  padding-end: ${space.s};
  align-items: flex-start;
  justify-content: center;
`;
/** A browser would let one long word run out of the row. */
const Label = styled(Text)`
  max-width: 100%;
`;
/** A long button goes below the row before it leaves no room for a name. */
const RowWithControl = styled.View`
  flex-direction: row;
  flex-wrap: wrap;
  justify-content: flex-end;
  align-items: center;
  padding-end: ${space.s};
`;
const DisabledOverlay = styled.View`
  position: absolute;
  inset: 0;
  border-radius: ${sizing(1)}px;
  background-color: ${theme.base};
  opacity: 0.8;
`;

type Props = {
  leftSlot?: ReactNode;
  /** A text or an element. */
  middleSlot?: ReactNode;
  rightSlot?: ReactNode;
  /** At the right end of a row that can be pressed: something else to press. */
  rightControl?: ReactNode;
  /** For slots of several lines: they begin at one height. */
  isTopAligned?: boolean;
  /** Of a row among which one is chosen: tells a screen reader what its mark shows. */
  isSelected?: boolean;
  onPress?: (event: GestureResponderEvent) => void;
  disabled?: boolean;
  /** Dims the row while it is disabled. */
  showDisabledOverlay?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/** A caller's padding takes the place of the row's own, inside what lights up under a finger. */
function splitPadding(style: StyleProp<ViewStyle>): {padding: ViewStyle; outer: ViewStyle} {
  const entries = Object.entries(StyleSheet.flatten(style) ?? {});
  const pickStyles = (isPadding: boolean) =>
    Object.fromEntries(entries.filter(([name]) => name.startsWith('padding') === isPadding));
  return {padding: {padding: sizing(2), ...pickStyles(true)}, outer: pickStyles(false)};
}

/** A row of a list. */
export default function ListContent({
  leftSlot,
  middleSlot,
  rightSlot,
  rightControl,
  isTopAligned = false,
  isSelected,
  onPress,
  disabled = false,
  showDisabledOverlay = false,
  style,
  testID,
}: Props) {
  const isPressable = onPress !== undefined;
  const {padding, outer: outerStyle} = splitPadding(style);
  const row = (
    <Touch
      // A row that can't be pressed must not hide the controls in its slots from a screen reader.
      accessible={isPressable}
      focusable={isPressable}
      {...(isPressable && getAccessibilityProps('button', {disabled, selected: isSelected}))}
      underlayColor={interaction.pressed(themeProps)}
      onPress={onPress}
      disabled={disabled}
      style={rightControl ? {flex: 1, minWidth: sizing(38)} : outerStyle}
      testID={testID}
    >
      <Row $isPressable={isPressable} $isTopAligned={isTopAligned} style={padding}>
        {leftSlot && <Left>{leftSlot}</Left>}
        <Middle>
          {renderTextOrElement(middleSlot, text => (
            <Label weight="bold">{text}</Label>
          ))}
        </Middle>
        {rightSlot}
        {disabled && showDisabledOverlay && <DisabledOverlay />}
      </Row>
    </Touch>
  );
  // A screen reader takes a button for one thing, so the control stands beside it.
  return rightControl ? (
    <RowWithControl style={outerStyle}>
      {row}
      {rightControl}
    </RowWithControl>
  ) : (
    row
  );
}
