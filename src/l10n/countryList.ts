import {sharedMessages} from './sharedMessages';

const PREFIX = 'country_';

/**
 * Returns the message key of a country's name. Use `useTranslateSafeMessage` to look up the name,
 * because some codes have none.
 */
export const getCountryTranslationKey = (code: string) => `${PREFIX}${code.toLowerCase()}`;

/** `localeCompare` would create a collator for each comparison, which takes seconds on Android. */
const collator = new Intl.Collator('en');

/** All countries that have a name, sorted by their English names. */
export const countryList = {
  LIST: Object.entries(sharedMessages)
    .filter(([key]) => key.startsWith(PREFIX))
    .sort(([, a], [, b]) => collator.compare(a.defaultMessage, b.defaultMessage))
    .map(([key]) => key.slice(PREFIX.length))
    .map(value => ({value, isoValue: value.toUpperCase()})),
};
