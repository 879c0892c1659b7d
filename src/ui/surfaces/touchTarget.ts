/** The smallest width and height that a finger hits reliably, in pixels. */
export const MIN_TOUCH_SIZE = 44;

/** Returns the `hitSlop` that makes a control of this size large enough to touch. */
export const getHitSlop = (size: number) => Math.max(0, (MIN_TOUCH_SIZE - size) / 2);
