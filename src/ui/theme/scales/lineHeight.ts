/**
 * Lists line heights in ascending order, as numbers without a unit.
 */
export const xxs = 16;
export const xs = 20;
export const s = 24;
export const m = 28;
export const l = 32;
export const xl = 44;
export const xxl = 56;
export const xxxl = 80;
