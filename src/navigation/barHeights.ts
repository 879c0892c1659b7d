/** Bar heights in pixels. They are shared, so that the space reserved for a bar always matches. */
export const TAB_ITEM_HEIGHT = 48;
export const BAR_HEIGHT = 64;
