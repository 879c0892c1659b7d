import type {AccessibilityRole, AccessibilityState} from 'react-native';

/** What a control is and in which state, for those who hear it. Phones read one prop, browsers many. */
export const getAccessibilityProps = (
  accessibilityRole: AccessibilityRole,
  state: AccessibilityState,
) => ({
  accessibilityRole,
  accessibilityState: state,
  'aria-busy': state.busy,
  'aria-checked': state.checked,
  'aria-expanded': state.expanded,
  // Only a tab is selected in a browser. A button is pressed in.
  [accessibilityRole === 'tab' ? 'aria-selected' : 'aria-pressed']: state.selected,
});
