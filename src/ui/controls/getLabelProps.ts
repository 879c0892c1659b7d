import {Platform} from 'react-native';

/**
 * Names a view that isn't a control. Browsers ignore the label of an element without a role, but
 * phones would announce "image" after each label.
 */
export const getLabelProps = (accessibilityLabel: string) => ({
  accessibilityLabel,
  accessibilityRole: Platform.OS === 'web' ? ('image' as const) : undefined,
});
