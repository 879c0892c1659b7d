import {DEFAULT_LOCALE, isLocale, type Locale} from './catalogs';
import {FULL_LIST, type Language} from './languages';

/** The languages that users can choose in the settings. */
export const availableLanguages: readonly Language[] = FULL_LIST.filter(({id}) => isLocale(id));

/** Returns "de" for "de-AT", and "id" for "in", which is an old code for Indonesian. */
const getLanguageCode = (tag: string) => tag.toLowerCase().split(/[-_]/)[0]?.replace(/^in$/, 'id');

/** Returns the first of the device's languages that the app supports. */
const findSupportedLanguage = (deviceLanguages: readonly string[]): string | undefined =>
  deviceLanguages
    .map(getLanguageCode)
    .find(language => availableLanguages.some(({id}) => id === language));

/**
 * Returns the language of the account or, if it has none, of the device. Returns English if that
 * language has no catalog.
 */
export function chooseLocale(
  accountLanguage: string | undefined,
  deviceLanguages: readonly string[],
): Locale {
  const language = accountLanguage || findSupportedLanguage(deviceLanguages);
  return language && isLocale(language) ? language : DEFAULT_LOCALE;
}
