/** The path at which a browser opened the app. A phone has none. */
export const getInitialPath = (): string => '';
