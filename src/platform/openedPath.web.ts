/**
 * Reads the current path on each call, without query or hash.
 */
export const openedPath = (): string => location.pathname;
