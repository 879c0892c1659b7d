import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {ThemeProvider} from './styled';
import {themeIn} from './theme';

/** Gives the views below it the look that the app's language needs. */
export const LanguageTheme = ({children}: {children: ReactNode}) => (
  <ThemeProvider theme={themeIn(useIntl().locale)}>{children}</ThemeProvider>
);
