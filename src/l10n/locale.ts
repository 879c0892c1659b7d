import {createPayloadedAction, createReducer} from '#/core/store/createReducer';
import {DEFAULT_LOCALE, type Locale} from './catalogs';

/** All languages that the app supports. */
export const locales: readonly Locale[] = [
  ...(['en', 'ar', 'de', 'es', 'fi', 'fr', 'hr', 'ko', 'mk', 'pl', 'pt', 'pt-br'] as const),
  ...(['ru', 'sv', 'zh', 'ja', 'tr', 'id', 'th', 'ms', 'tl', 'vi'] as const),
];

export const SET_LOCALE = 'SET_LOCALE';

export const setLocale = createPayloadedAction<Locale>(SET_LOCALE);

/** Only the language of `IntlProviderContainer`. `LocaleProvider` chooses the app's language. */
export const locale = createReducer<Locale>(DEFAULT_LOCALE, {
  [SET_LOCALE]: (_, next: Locale) => next,
});
