export const s = 2;
export const m = 4;
export const l = 8;
export const xl = 12;
export const xxl = 16;
/** Larger than any element, so that the corners are always completely round. */
export const rounded = 99999;
