import type {ReactNode} from 'react';
import {IntlProvider} from 'react-intl';
import {Text} from 'react-native';
import {initializeI18nHelpers} from '#/platform/intl';
import {sanitizeChildren} from './bidiControls';
import {DEFAULT_LOCALE, getCatalog, type Locale} from './catalogs';
import {onFormatError} from './onFormatError';

initializeI18nHelpers();

interface Props {
  locale?: Locale;
  children: ReactNode;
}

/** Removes characters that reverse text, because a message may contain the name of a player. */
const MessageText = (message: {children?: ReactNode}) => <Text {...sanitizeChildren(message)} />;

/** Provides the texts in one language to the views below. */
export const MessageProvider = ({locale = DEFAULT_LOCALE, children}: Props) => (
  <IntlProvider
    locale={locale}
    messages={getCatalog(locale)}
    textComponent={MessageText}
    onError={onFormatError}
  >
    {children}
  </IntlProvider>
);
