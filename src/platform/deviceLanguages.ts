import {getLocales} from 'expo-localization';

/** Returns the phone's language tags, such as "fr-CA", in the user's order of preference. */
export const getDeviceLanguages = (): string[] => getLocales().map(({languageTag}) => languageTag);
