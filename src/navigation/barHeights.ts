/**
 * The heights of bars in pixels. Views that leave space for a bar use the same constant as the bar.
 */
export const TAB_ITEM_HEIGHT = 48;
export const BAR_HEIGHT = 64;
