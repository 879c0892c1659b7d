/** The least side of what a finger hits reliably. */
export const MIN_TOUCH_SIZE = 44;

/** How far beyond a control of this size a touch still counts. */
export const getHitSlop = (size: number) => Math.max(0, (MIN_TOUCH_SIZE - size) / 2);
