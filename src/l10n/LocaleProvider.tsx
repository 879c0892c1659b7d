import {createContext, type ReactNode, useEffect, useState} from 'react';
import {IntlProvider} from 'react-intl';
import {Text} from 'react-native';
import {selectDangerouslyLanguage} from '#/auth/currentUser/account';
import logger from '#/core/log/logger';
import {useAppSelector} from '#/core/store/hooks';
import {deviceLanguages} from '#/platform/deviceLanguages';
import {initializeI18nHelpers} from '#/platform/intl';
import {changeLocale, startLocale} from './applyLocale';
import {catalogsByLocale} from './catalogs';
import {availableLanguages, chooseLocale} from './chooseLocale';
import type {Language} from './languages';
import {onFormatError} from './onFormatError';

initializeI18nHelpers();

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
    changeLocale(chosen, accountLanguage !== undefined, finishWriting).catch(logger.error);
    setLocale(chosen);
  }, [chosen, accountLanguage, finishWriting]);
  return (
    <LocaleProviderContext.Provider value={LANGUAGES}>
      <IntlProvider
        locale={locale}
        messages={catalogsByLocale[locale]}
        textComponent={Text}
        onError={onFormatError}
      >
        {children}
      </IntlProvider>
    </LocaleProviderContext.Provider>
  );
}
