/** Does nothing, because browsers support all `Intl` features that the app needs. */
export const initializeI18nHelpers = (): void => undefined;
