/** Returns the URL path at which a browser opened the app. Always empty on phones. */
export const getInitialPath = (): string => '';
