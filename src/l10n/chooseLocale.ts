import {DEFAULT_LOCALE, isLocale, type Locale} from './catalogs';
import {FULL_LIST, type Language} from './languages';

/** The languages that users can choose in the settings. */
export const availableLanguages: readonly Language[] = FULL_LIST.filter(({id}) => isLocale(id));

/** Returns the language without its country. Some devices use "in", the old code for Indonesian. */
const getLanguageCode = (tag: string) => tag.toLowerCase().split(/[-_]/)[0]?.replace(/^in$/, 'id');

/** Returns the first language of the device that the app supports, in any country. */
const findSupportedLanguage = (deviceLanguages: readonly string[]): string | undefined =>
  deviceLanguages
    .map(getLanguageCode)
    .find(language => availableLanguages.some(({id}) => id === language));

/** The account's language takes precedence over the device's. If it has no catalog, use English. */
export function chooseLocale(
  accountLanguage: string | undefined,
  deviceLanguages: readonly string[],
): Locale {
  const language = accountLanguage || findSupportedLanguage(deviceLanguages);
  return language && isLocale(language) ? language : DEFAULT_LOCALE;
}
