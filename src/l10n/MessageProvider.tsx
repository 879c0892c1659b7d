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

/**
 * Shows a text of the app. The text can contain a player's name, so this removes characters that
 * would reverse the rest of the text.
 */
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
