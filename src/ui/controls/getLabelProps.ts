import {Platform} from 'react-native';

/**
 * Lets iPhones announce a view as a single element, with its label or else the texts inside.
 * Android announces a label without this prop. There, the prop would exclude the label from the
 * announcement of a surrounding button.
 */
export const accessibleOnIos = Platform.OS === 'ios' ? {accessible: true} : undefined;

/**
 * Names a view that isn't a control. Browsers ignore the label of an element without a role, but
 * phones would announce "image" after each label.
 */
export const getLabelProps = (accessibilityLabel: string) => ({
  accessibilityLabel,
  accessibilityRole: Platform.OS === 'web' ? ('image' as const) : undefined,
  // React Native creates no native view for a view that has only a label, so the label would be
  // lost.
  collapsable: false,
  ...accessibleOnIos,
});
