import {getLocales} from 'expo-localization';

/** The languages that the user has set on the phone, the dearest first, as "fr-CA". */
export const getDeviceLanguages = (): string[] => getLocales().map(({languageTag}) => languageTag);
