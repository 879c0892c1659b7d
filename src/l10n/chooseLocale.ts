import {DEFAULT_LOCALE, isLocale, type Locale} from './catalogs';
import {FULL_LIST, type Language} from './languages';

/** What the user can choose from. */
export const availableLanguages: readonly Language[] = FULL_LIST.filter(({id}) => isLocale(id));

/** Some phones still use the old code. */
const getLanguageCode = (tag: string) => tag.toLowerCase().split(/[-_]/)[0]?.replace(/^in$/, 'id');

/** The first of the device's languages that is offered, in whatever country it is spoken. */
const findSupportedLanguage = (deviceLanguages: readonly string[]): string | undefined =>
  deviceLanguages
    .map(getLanguageCode)
    .find(language => availableLanguages.some(({id}) => id === language));

/** The account's language wins, even one without a catalog: then the app speaks English. */
export function chooseLocale(
  accountLanguage: string | undefined,
  deviceLanguages: readonly string[],
): Locale {
  const language = accountLanguage || findSupportedLanguage(deviceLanguages);
  return language && isLocale(language) ? language : DEFAULT_LOCALE;
}
