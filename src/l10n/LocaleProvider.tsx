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

export const LocaleProviderContext = createContext(LANGUAGES);

/** The account has come, or it is certain that none will: the login page speaks the phone's language. */
const selectIsLanguageSettled = (state: RootState): boolean =>
  Boolean(selectAccount(state)) ||
  (selectIsAppInitialized(state) &&
    !selectIsLoggedIn(state) &&
    selectSignInPhase(state) === 'idle');

interface Props {
  /** Whatever must be on the device before the app restarts. */
  flushPendingWrites: () => Promise<unknown>;
  children: ReactNode;
}

/** Gives every view below it the texts of the user's language. */
export function LocaleProvider({flushPendingWrites, children}: Props) {
  const accountLanguage = useAppSelector(selectDangerouslyLanguage);
  const isSettled = useAppSelector(selectIsLanguageSettled);
  const selectedLocale = chooseLocale(accountLanguage, getDeviceLanguages());
  // The views follow once the dates speak the new language, so that none mixes the two.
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
