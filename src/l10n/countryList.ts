import {sharedMessages} from './sharedMessages';

const PREFIX = 'country_';

/** The key of a country's name, for the safe lookup: not every code has one. */
export const getCountryTranslationKey = (code: string) => `${PREFIX}${code.toLowerCase()}`;

/** Every country that has a name, in the order of the English ones. */
export const countryList = {
  LIST: Object.entries(sharedMessages)
    .filter(([key]) => key.startsWith(PREFIX))
    .sort(([, a], [, b]) => a.defaultMessage.localeCompare(b.defaultMessage, 'en'))
    .map(([key]) => key.slice(PREFIX.length))
    .map(value => ({value, isoValue: value.toUpperCase()})),
};
