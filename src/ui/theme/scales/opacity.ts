/**
 * Lists opacities in ascending order, as fractions that `blend` inserts unchanged.
 */
export const xxxs = 0.04;
export const xxs = 0.08;
export const xs = 0.16;
export const s = 0.2;
export const m = 0.24;
export const l = 0.38;
export const xl = 0.6;
export const xxl = 0.87;
