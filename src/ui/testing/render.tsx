import {configureStore} from '@reduxjs/toolkit';
import {render as renderBare} from '@testing-library/react-native';
import type {ReactElement, ReactNode} from 'react';
import {Provider} from 'react-redux';
import {pollTickCount, resumeCount} from '#/core/device/resumeCount';
import {MessageProvider} from '#/l10n/MessageProvider';
import {LocaleThemeProvider} from '#/ui/theme/LocaleThemeProvider';

/** As much of the app's as components of this floor read. */
export const store = configureStore({reducer: {resumeCount, pollTickCount}});

function Providers({children}: {children: ReactNode}) {
  return (
    <Provider store={store}>
      <MessageProvider>
        <LocaleThemeProvider>{children}</LocaleThemeProvider>
      </MessageProvider>
    </Provider>
  );
}

/** Draws a view in the providers that it finds in the app. */
export const render = (view: ReactElement) => renderBare(view, {wrapper: Providers});
