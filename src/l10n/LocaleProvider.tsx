import {createContext, type ReactNode, useEffect, useState} from 'react';
import {selectDangerouslyLanguage} from '#/auth/currentUser/account';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {deviceLanguages} from '#/platform/deviceLanguages';
import {changeLocale, startLocale} from './applyLocale';
import {availableLanguages, chooseLocale} from './chooseLocale';
import type {Language} from './languages';
import {MessageProvider} from './MessageProvider';

interface Languages {
  availableLanguages: readonly Language[];
}

export const LocaleProviderContext = createContext<Languages>({availableLanguages: []});

const LANGUAGES: Languages = {availableLanguages};

interface Props {
  /** Whatever must be on the device before the app restarts. */
  finishWriting: () => Promise<unknown>;
  children: ReactNode;
}

/** Gives every view below it the texts of the user's language. */
export function LocaleProvider({finishWriting, children}: Props) {
  const accountLanguage = useAppSelector(selectDangerouslyLanguage);
  const chosen = chooseLocale(accountLanguage, deviceLanguages());
  // The views follow once the dates speak the new language, so that none mixes the two.
  const [locale, setLocale] = useState(() => {
    startLocale(chosen);
    return chosen;
  });
  useEffect(() => {
    changeLocale(chosen, Boolean(accountLanguage), finishWriting).catch(logger.error);
    setLocale(chosen);
  }, [chosen, accountLanguage, finishWriting]);
  return (
    <LocaleProviderContext.Provider value={LANGUAGES}>
      <MessageProvider locale={locale}>{children}</MessageProvider>
    </LocaleProviderContext.Provider>
  );
}
