/**
 * Lists letter spacings in ascending order; negative values move letters closer together.
 */
export const xxs = -0.015;
export const xs = -0.005;
export const s = 0.0025;
export const m = 0.005;
export const l = 0.02;
export const xl = 0.03;
export const xxl = 0.05;
export const xxxl = 0.15;
