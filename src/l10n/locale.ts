import {createPayloadedAction, createReducer} from '#/core/store/createReducer';
import {DEFAULT_LOCALE, type Locale} from './catalogs';

export const SET_LOCALE = 'SET_LOCALE';

export const setLocale = createPayloadedAction<Locale>(SET_LOCALE);

/** What `IntlProviderContainer` speaks. The app's own language is `LocaleProvider`'s. */
export const locale = createReducer<Locale>(DEFAULT_LOCALE, {
  [SET_LOCALE]: (_, next: Locale) => next,
});
