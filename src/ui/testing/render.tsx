import {configureStore} from '@reduxjs/toolkit';
import {render as renderBare} from '@testing-library/react-native';
import type {ReactElement, ReactNode} from 'react';
import {Provider} from 'react-redux';
import {gapCount, silentBeats} from '#/core/device/gaps';
import {MessageProvider} from '#/l10n/MessageProvider';
import {LanguageTheme} from '#/ui/theme/LanguageTheme';

/** As much of the app's as components of this floor read. */
export const store = configureStore({reducer: {gapCount, silentBeats}});

function Providers({children}: {children: ReactNode}) {
  return (
    <Provider store={store}>
      <MessageProvider>
        <LanguageTheme>{children}</LanguageTheme>
      </MessageProvider>
    </Provider>
  );
}

/** Draws a view in the providers that it finds in the app. */
export const render = (view: ReactElement) => renderBare(view, {wrapper: Providers});
