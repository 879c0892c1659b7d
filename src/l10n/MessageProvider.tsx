import type {ReactNode} from 'react';
import {IntlProvider} from 'react-intl';
import {Text} from 'react-native';
import {initializeI18nHelpers} from '#/platform/intl';
import {catalogOf, DEFAULT_LOCALE, type Locale} from './catalogs';
import {onFormatError} from './onFormatError';

initializeI18nHelpers();

interface Props {
  locale?: Locale;
  children: ReactNode;
}

/** Gives the views below it the texts of one language. */
export const MessageProvider = ({locale = DEFAULT_LOCALE, children}: Props) => (
  <IntlProvider
    locale={locale}
    messages={catalogOf(locale)}
    textComponent={Text}
    onError={onFormatError}
  >
    {children}
  </IntlProvider>
);
