/*
 * Passes the theme for the current locale to its children, so it needs react-intl's provider above
 * it.
 */
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {ThemeProvider} from './styled';
import {getThemeForLocale} from './theme';

export const LocaleThemeProvider = ({children}: {children: ReactNode}) => (
  <ThemeProvider theme={getThemeForLocale(useIntl().locale)}>{children}</ThemeProvider>
);
