/*
 * Renders a view in a test as the only screen of a native stack, inside the app's providers and on
 * top of a store with the root reducer. The slices from the options are completed with initial
 * values and preloaded into the store. A middleware collects the actions in an array, which the
 * caller gets together with the store and the render result, so a test can check both what was
 * dispatched and what it changed.
 */
import {BottomSheetModalProvider} from '@gorhom/bottom-sheet';
import {NavigationContainer} from '@react-navigation/native';
import {createNativeStackNavigator} from '@react-navigation/native-stack';
import {configureStore, type Middleware, type UnknownAction} from '@reduxjs/toolkit';
import {render} from '@testing-library/react-native';
import type {ReactElement, ReactNode} from 'react';
import {Provider} from 'react-redux';
import {type RootState, rootReducer} from '#/app/rootReducer';
import {createChatServices} from '#/chat/connection/createChatServices';
import {isRecord} from '#/core/records';
import {MessageProvider} from '#/l10n/MessageProvider';
import {ModalProvider} from '#/ui/feedback/ModalProvider';
import {ToastProvider} from '#/ui/feedback/ToastProvider';
import {EmojiKeyboardProvider} from '#/ui/keyboard/EmojiKeyboardProvider';
import {ThemeProvider, theme} from '#/ui/theme/styled';

interface RenderOptions {
  /** Slices of the store. Missing fields have their initial values. */
  state?: Partial<RootState>;
  /** The name of the route on which the view is rendered. */
  route?: string;
  params?: object;
}

const Stack = createNativeStackNavigator();

function completeState(state: Partial<RootState>): RootState {
  // Reducers return their initial state when they get `undefined`.
  const initialState = rootReducer(undefined, {type: 'start'});
  // Merges only one level deep. With the initial slice `{a: 1, b: {c: 2, d: 3}}`, the slice `{b:
  // {c: 5}}` gives `{a: 1, b: {c: 5}}`, without `d`. Slices that aren't records replace the
  // initial value completely. The copy into `{}` leaves the initial slice unchanged.
  const slices = Object.entries(state).map(([name, slice]) => [
    name,
    isRecord(slice) ? Object.assign({}, initialState[name as keyof RootState], slice) : slice,
  ]);
  return {...initialState, ...Object.fromEntries(slices)};
}

/**
 * Renders a view on a route, with the app's real reducers, toasts and dialogs. Also returns the
 * store and all dispatched actions. For views that need none of this, `#/ui/testing/render` is
 * faster.
 */
export function renderInApp(
  view: ReactElement,
  {state = {}, route = 'Test', params}: RenderOptions = {},
) {
  const actions: UnknownAction[] = [];
  const record: Middleware = () => next => action => {
    actions.push(action as UnknownAction);
    return next(action);
  };
  const store = configureStore({
    reducer: rootReducer,
    preloadedState: completeState(state),
    // The recorder comes after the default middleware, so it sees the plain actions that thunks
    // dispatch, but not the thunk functions themselves. With `warnAfter: Infinity`, the check for
    // mutations still runs, but never warns that it is slow.
    middleware: getDefault =>
      getDefault({
        thunk: {extraArgument: createChatServices()},
        serializableCheck: false,
        immutableCheck: {warnAfter: Infinity},
      }).concat(record),
  });
  // The store is created outside this component, so it keeps its state when the wrapper renders
  // again.
  const wrapper = ({children}: {children: ReactNode}) => (
    <Provider store={store}>
      <MessageProvider>
        <ThemeProvider theme={theme}>
          <EmojiKeyboardProvider>
            <ToastProvider>
              <ModalProvider>
                <BottomSheetModalProvider>
                  <NavigationContainer>
                    <Stack.Navigator screenOptions={{headerShown: false}}>
                      <Stack.Screen name={route} initialParams={params}>
                        {() => children}
                      </Stack.Screen>
                    </Stack.Navigator>
                  </NavigationContainer>
                </BottomSheetModalProvider>
              </ModalProvider>
            </ToastProvider>
          </EmojiKeyboardProvider>
        </ThemeProvider>
      </MessageProvider>
    </Provider>
  );
  return {...render(view, {wrapper}), store, actions};
}
