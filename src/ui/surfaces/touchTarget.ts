/** The least side of what a finger hits reliably. */
export const LEAST_TARGET = 44;

/** How far beyond a control of this size a touch still counts. */
export const slopFor = (size: number) => Math.max(0, (LEAST_TARGET - size) / 2);
