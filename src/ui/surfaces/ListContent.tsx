import type {ReactNode} from 'react';
import {type GestureResponderEvent, type StyleProp, StyleSheet, type ViewStyle} from 'react-native';
import {getAccessibilityProps} from '#/ui/controls/getAccessibilityProps';
import {keepDesktopFocusProps} from '#/ui/controls/keepFocusProps';
import {renderTextOrElement} from '#/ui/text/renderTextOrElement';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {interaction, sizing, space, theme} from '#/ui/theme/tokens';
import {MIN_TOUCH_SIZE} from './touchTarget';

const Touch = styled.TouchableHighlight`
  border-radius: ${sizing(1)}px;
`;
/**
 * Without `collapsable: false`, Android can crash if a press on the row closes the screen, because
 * the opacity changes at that moment.
 */
const Row = styled.View.attrs({collapsable: false})<{
  $isPressable: boolean;
  $isTopAligned: boolean;
}>`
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
/** Without a maximum width, browsers would let a long word overflow the row. */
const Label = styled(Text)`
  max-width: 100%;
`;
/**
 * Moves a wide control, such as a long button, below the row. Otherwise, there would be no room for
 * the row's text.
 */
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
  /** A string is shown as a bold label. An element is shown unchanged. */
  middleSlot?: ReactNode;
  rightSlot?: ReactNode;
  /** A separate control at the end of a pressable row, such as a "Follow" button. */
  rightControl?: ReactNode;
  /** Whether to align the slots at the top. Set this if they contain several lines. */
  isTopAligned?: boolean;
  /** Whether this row is the selected one in its list. Screen readers announce this. */
  isSelected?: boolean;
  onPress?: (event: GestureResponderEvent) => void;
  disabled?: boolean;
  /** Whether to dim the row while it is disabled. */
  showDisabledOverlay?: boolean;
  style?: StyleProp<ViewStyle>;
  testID?: string;
};

/**
 * Separates the caller's padding from the other styles. The padding applies to the inner view, so
 * that the whole row is highlighted on press. The other styles apply to the outermost view.
 */
function splitPadding(style: StyleProp<ViewStyle>): {padding: ViewStyle; outer: ViewStyle} {
  const entries = Object.entries(StyleSheet.flatten(style) ?? {});
  const pickStyles = (isPadding: boolean) =>
    Object.fromEntries(entries.filter(([name]) => name.startsWith('padding') === isPadding));
  return {padding: {padding: sizing(2), ...pickStyles(true)}, outer: pickStyles(false)};
}

/** A row of a list, with slots for an icon, a text and further content. */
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
      // Screen readers can't reach controls inside an accessible element, so only set this if the
      // row itself can be pressed.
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
  // Screen readers treat a button as a single element, so the control must be outside of the row.
  return rightControl ? (
    // On a desktop, a search field above the list keeps the focus, so that typing continues there.
    // `collapsable={false}` prevents the same crash as in `Row`.
    <RowWithControl {...keepDesktopFocusProps} collapsable={false} style={outerStyle}>
      {row}
      {rightControl}
    </RowWithControl>
  ) : (
    row
  );
}
