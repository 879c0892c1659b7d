/** Each breakpoint is the minimum width of the screen in px. */
export const xs = 320;
export const s = 540;
export const m = 768;
export const l = 1080;
export const xl = 1320;
export const xxl = 1620;
export const xxxl = 1920;
