/**
 * Returns the path without query and hash, e.g. "/en" for "/en?x=1".
 */
export const getInitialPath = (): string => location.pathname;
