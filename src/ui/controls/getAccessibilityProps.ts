import type {AccessibilityRole, AccessibilityState} from 'react-native';

/** Describes a control to screen readers. Browsers only support the `aria-` props. */
export const getAccessibilityProps = (
  accessibilityRole: AccessibilityRole,
  state: AccessibilityState,
) => ({
  accessibilityRole,
  accessibilityState: state,
  'aria-busy': state.busy,
  'aria-checked': state.checked,
  'aria-expanded': state.expanded,
  // In browsers, `aria-selected` is valid for tabs but not for buttons.
  [accessibilityRole === 'tab' ? 'aria-selected' : 'aria-pressed']: state.selected,
});
