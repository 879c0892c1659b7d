/** `matchMedia` is missing in Node.js, where the unit tests run. */
export const isDesktop = globalThis.matchMedia?.('(pointer: fine)').matches ?? false;
