import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {ThemeProvider} from './styled';
import {getThemeForLocale} from './theme';

/** Provides the theme for the app's current language. */
export const LocaleThemeProvider = ({children}: {children: ReactNode}) => (
  <ThemeProvider theme={getThemeForLocale(useIntl().locale)}>{children}</ThemeProvider>
);
