import {configureStore} from '@reduxjs/toolkit';
import {render as renderBare} from '@testing-library/react-native';
import type {ReactElement, ReactNode} from 'react';
import {Provider} from 'react-redux';
import {internetConnection} from '#/core/device/connectivity';
import {pollTickCount, resumeCount} from '#/core/device/resumeCount';
import {MessageProvider} from '#/l10n/MessageProvider';
import {LocaleThemeProvider} from '#/ui/theme/LocaleThemeProvider';

/** A store with only the slices that most components in `src/ui` read. */
export const store = configureStore({reducer: {internetConnection, resumeCount, pollTickCount}});

function Providers({children}: {children: ReactNode}) {
  return (
    <Provider store={store}>
      <MessageProvider>
        <LocaleThemeProvider>{children}</LocaleThemeProvider>
      </MessageProvider>
    </Provider>
  );
}

/** Renders an element inside the store, message and theme providers that components rely on. */
export const render = (view: ReactElement) => renderBare(view, {wrapper: Providers});
