/** Heights that bars and the room reserved for them must agree on, in pixels. */
export const TAB_ITEM_HEIGHT = 48;
export const BAR_HEIGHT = 64;
