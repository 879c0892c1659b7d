import {render as renderBare} from '@testing-library/react-native';
import type {ReactElement, ReactNode} from 'react';
import {MessageProvider} from '#/l10n/MessageProvider';
import {ThemeProvider, theme} from '#/ui/theme/styled';

function Providers({children}: {children: ReactNode}) {
  return (
    <MessageProvider>
      <ThemeProvider theme={theme}>{children}</ThemeProvider>
    </MessageProvider>
  );
}

/** Draws a view in the providers that it finds in the app. */
export const render = (view: ReactElement) => renderBare(view, {wrapper: Providers});
