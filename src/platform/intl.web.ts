/** Browsers have all of it. */
export const initializeI18nHelpers = (): void => undefined;
