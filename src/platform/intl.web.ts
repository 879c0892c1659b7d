import {addMacedonianFormats} from './macedonianFormats';

/** Does nothing, because browsers have all functions of `Intl`. Only a language can be missing. */
export const initializeI18nHelpers = (): void => undefined;

/**
 * Adds the formats of dates and numbers in a language if the browser lacks them. Call this before
 * the language is first used. Of the app's languages, only Macedonian is missing, in Chromium.
 */
export function addMissingFormats(locale: string): void {
  if (locale === 'mk' && !Intl.DateTimeFormat.supportedLocalesOf(locale).length)
    addMacedonianFormats();
}
