import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {ThemeProvider} from './styled';
import {getThemeForLocale} from './theme';

/** Gives the views below it the look that the app's language needs. */
export const LocaleThemeProvider = ({children}: {children: ReactNode}) => (
  <ThemeProvider theme={getThemeForLocale(useIntl().locale)}>{children}</ThemeProvider>
);
