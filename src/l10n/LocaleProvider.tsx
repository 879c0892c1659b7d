import {createContext, type ReactNode, useEffect, useState} from 'react';
import type {RootState} from '#/app/rootReducer';
import {selectAccount, selectDangerouslyLanguage} from '#/auth/currentUser/account';
import {selectIsLoggedIn, selectSignInPhase} from '#/auth/tokens/selectors';
import {selectIsAppInitialized} from '#/core/device/init';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {getDeviceLanguages} from '#/platform/deviceLanguages';
import {changeLocale, setInitialLocale} from './applyLocale';
import {availableLanguages, chooseLocale} from './chooseLocale';
import type {Language} from './languages';
import {MessageProvider} from './MessageProvider';

interface Languages {
  availableLanguages: readonly Language[];
}

const LANGUAGES: Languages = {availableLanguages};

export const LocaleProviderContext = createContext<Languages>({availableLanguages: []});

/** Whether the language is final: either the account has loaded, or nobody is signing in. */
const selectIsLanguageSettled = (state: RootState): boolean =>
  Boolean(selectAccount(state)) ||
  (selectIsAppInitialized(state) &&
    !selectIsLoggedIn(state) &&
    selectSignInPhase(state) === 'idle');

interface Props {
  /** Saves everything that would be lost when the app restarts. */
  flushPendingWrites: () => Promise<unknown>;
  children: ReactNode;
}

/** Provides the texts in the user's language to all views below. */
export function LocaleProvider({flushPendingWrites, children}: Props) {
  const accountLanguage = useAppSelector(selectDangerouslyLanguage);
  const isSettled = useAppSelector(selectIsLanguageSettled);
  const selectedLocale = chooseLocale(accountLanguage, getDeviceLanguages());
  // The language of the texts. Change the language of the dates first, so that no view shows texts
  // in the new language with dates in the old one.
  const [locale, setLocale] = useState(() => {
    setInitialLocale(selectedLocale);
    return selectedLocale;
  });
  useEffect(() => {
    changeLocale(selectedLocale, isSettled, flushPendingWrites).catch(logger.error);
    setLocale(selectedLocale);
  }, [selectedLocale, isSettled, flushPendingWrites]);
  return (
    <LocaleProviderContext.Provider value={LANGUAGES}>
      <MessageProvider locale={locale}>{children}</MessageProvider>
    </LocaleProviderContext.Provider>
  );
}
