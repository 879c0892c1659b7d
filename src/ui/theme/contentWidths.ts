/**
 * Limits the widths of content; the theme spreads these names into its top level.
 */
export default {
  contentMaxWidth: 1480,
  narrowContentMaxWidth: 640,
  halfContentMaxWidth: 724,
  secondaryContentMinWidth: 280,
  secondaryContentMaxWidth: 420,
};
