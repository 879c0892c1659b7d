/*
 * Tests the toast and the dialog together, with the real providers, a real store and fake timers.
 * `Screen` hands the results of the hooks to the tests, which play the part of components through
 * `toast` and `modal`, and that of other code through `dispatch`. Each test must call `start`
 * before it uses any of these.
 */
import {combineReducers, configureStore, type UnknownAction} from '@reduxjs/toolkit';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {AccessibilityInfo} from 'react-native';
import {Provider} from 'react-redux';
import {modals, openModal} from '#/core/feedback/modals';
import {openToast, toasts} from '#/core/feedback/toasts';
import {render} from '#/ui/testing/render';
import Text from '#/ui/text/Text';
import {DangerButtons} from './DangerButtons';
import {ModalProvider} from './ModalProvider';
import {ToastProvider} from './ToastProvider';
import {useModal} from './useModal';
import {useToast} from './useToast';

/**
 * `Screen` assigns both variables again whenever it renders. Read them afresh after each `act`,
 * because a saved copy would keep an old `isOpen` and `config`.
 */
let toast: ReturnType<typeof useToast>;
let modal: ReturnType<typeof useModal>;
function Screen() {
  toast = useToast();
  modal = useModal();
  return null;
}

function start() {
  const store = configureStore({
    reducer: combineReducers({modals, toasts}),
    // The configurations contain React elements and callbacks, which the serializability check
    // would report.
    middleware: getDefault => getDefault({serializableCheck: false}),
  });
  render(
    <Provider store={store}>
      <ToastProvider>
        <ModalProvider>
          <Screen />
        </ModalProvider>
      </ToastProvider>
    </Provider>,
  );
  return {
    dispatch: (action: UnknownAction) => act(() => void store.dispatch(action)),
    // Gives the configurations that still wait in the store. Two times `undefined` means that the
    // providers have taken over and removed every request.
    getPendingConfigs: () => [
      store.getState().toasts.entity.config,
      store.getState().modals.entity.config,
    ],
  };
}

// The fake timers must be in place before a toast opens, because its timeout is set at that
// moment.
beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());
const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
/**
 * Accepts several matches, because a toast above a dialog is rendered twice.
 */
const isShown = (text: string) => screen.queryAllByText(text).length > 0;

test('replaces the current toast completely with a toast from the store', () => {
  const {dispatch, getPendingConfigs} = start();
  act(() => toast.open({title: 'First', icon: <Text>Icon</Text>, showCloseButton: true}));
  wait(3000);
  // With both fields given, the shared message must win over the title.
  dispatch(openToast({title: 'Unused', sharedMessage: 'joined'}));
  expect(isShown('Joined')).toBe(true);
  // Fields that the new toast lacks fall back to their defaults. The icon and the close button of
  // the first toast must not survive.
  expect(['First', 'Unused', 'Icon'].filter(isShown)).toEqual([]);
  expect(screen.queryByRole('button', {name: 'Close'})).toBeNull();
  expect(getPendingConfigs()).toEqual([undefined, undefined]);
  // The second toast opened at 3000 ms and gets its full 4000 ms: it is still there at 6900 ms and
  // gone at 7000 ms.
  wait(3900);
  expect(isShown('Joined')).toBe(true);
  wait(100);
  expect(isShown('Joined')).toBe(false);
});

test('shows the last of several toasts from the store, and the same toast again after it has closed', () => {
  const {dispatch, getPendingConfigs} = start();
  dispatch(openToast({title: 'One'}));
  dispatch(openToast({title: 'Two', timeout: 1000}));
  expect([isShown('One'), isShown('Two')]).toEqual([false, true]);
  wait(1000);
  expect(toast.isOpen).toBe(false);
  // Has the same content as the request before. It opens the toast again because the provider has
  // emptied the store in between.
  dispatch(openToast({title: 'Two', timeout: 1000}));
  expect(isShown('Two')).toBe(true);
  expect(getPendingConfigs()).toEqual([undefined, undefined]);
});

test('keeps a toast without a timeout open until it is closed, and can open it again unchanged', () => {
  start();
  // The explicit `undefined` matters: spread over the defaults, it overwrites the default timeout,
  // while a missing field would keep it.
  act(() => toast.open({title: 'Stay', timeout: undefined, showCloseButton: true}));
  wait(60_000);
  fireEvent.press(screen.getByRole('button', {name: 'Close'}));
  expect(isShown('Stay')).toBe(false);
  // Without an argument, `open` keeps the last configuration, including the missing timeout.
  act(() => toast.open());
  wait(60_000);
  expect(isShown('Stay')).toBe(true);
});

test('closes a dialog before calling its callback, and shows toasts above a dialog', () => {
  const {dispatch, getPendingConfigs} = start();
  const onBackdropPress = jest.fn(() =>
    expect(getPendingConfigs()).toEqual([undefined, undefined]),
  );
  act(() => modal.open({title: 'Old', buttons: <Text>Leave</Text>}));
  dispatch(openModal({title: 'Sure?', content: <Text>Content</Text>, onBackdropPress}));
  expect(['Old', 'Leave', 'Sure?', 'Content'].filter(isShown)).toEqual(['Sure?', 'Content']);
  // `setConfig` adds no defaults, so the current configuration is spread to keep the title and the
  // callback.
  act(() => modal.setConfig({...modal.config, content: <Text>Fresh</Text>}));
  expect(['Sure?', 'Content', 'Fresh'].filter(isShown)).toEqual(['Sure?', 'Fresh']);

  act(() => toast.open({title: 'Above'}));
  // One match is the original toast, the other is the copy inside the dialog.
  expect(screen.getAllByText('Above')).toHaveLength(2);
  // Neither the dialog nor the toast has a close button here, so the only button with this name is
  // the backdrop.
  fireEvent.press(screen.getByRole('button', {name: 'Close'}));
  expect(isShown('Sure?')).toBe(false);
  expect(onBackdropPress).toHaveBeenCalledTimes(1);
});

test('announces a toast once, even above a dialog, and again when it is reopened', () => {
  const announce = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions);
  // Empties the list of recorded calls while reading it, so each expectation sees only the
  // announcements since the previous one.
  const takeAnnouncements = () => {
    jest.runAllTicks();
    return announce.mock.calls.splice(0).map(([text]) => text);
  };
  const {dispatch} = start();
  announce.mockClear();
  act(() => toast.open({title: 'Failed'}));
  act(() => modal.open({title: 'Sure?'}));
  // The dialog has rendered its copy of the toast by now. A single entry shows that the copy stays
  // silent.
  expect(takeAnnouncements()).toEqual(['Failed']);
  act(() => toast.open({title: 'Failed'}));
  expect(takeAnnouncements()).toEqual(['Failed']);
  dispatch(openToast({sharedMessage: 'joined'}));
  // Long enough for the toast to time out, so this also covers that closing announces nothing.
  wait(10_000);
  expect(takeAnnouncements()).toEqual(['Joined']);
});

test("treats Android's back button like a press on the backdrop of a dialog", () => {
  start();
  const onBackdropPress = jest.fn();
  act(() => modal.open({title: 'Sure?', onBackdropPress}));
  // The event climbs from the title to the nearest ancestor that handles it, which is the modal
  // with its `onRequestClose`.
  fireEvent(screen.getByText('Sure?'), 'requestClose');
  expect(isShown('Sure?')).toBe(false);
  expect(onBackdropPress).toHaveBeenCalledTimes(1);
});

test('closes a dialog when VoiceOver activates its backdrop', () => {
  start();
  const onBackdropPress = jest.fn();
  act(() => modal.open({title: 'Sure?', onBackdropPress}));
  fireEvent(screen.getByRole('button', {name: 'Close'}), 'accessibilityTap');
  expect(isShown('Sure?')).toBe(false);
  expect(onBackdropPress).toHaveBeenCalledTimes(1);
});

test('disables "Cancel" while an irreversible request is in flight', () => {
  start();
  const show = (isLoading: boolean) =>
    act(() =>
      modal.open({
        title: 'Sure?',
        buttons: <DangerButtons isLoading={isLoading}>Yes</DangerButtons>,
      }),
    );
  const cancel = () => fireEvent.press(screen.getByRole('button', {name: 'Cancel'}));
  show(true);
  cancel();
  expect(isShown('Sure?')).toBe(true);
  // Replaces the buttons while the dialog is still open, as a finished request would do.
  show(false);
  cancel();
  expect(isShown('Sure?')).toBe(false);
});

test('never changes `open` and `close`, because effects depend on them', () => {
  start();
  // Reads the variables at each call, so the second call gets the functions of the latest render.
  // `toEqual` compares functions by identity, so an equivalent new function would fail.
  const functions = () => [toast.open, toast.close, modal.open, modal.close];
  const before = functions();
  act(() => toast.open({title: 'Saved'}));
  act(() => modal.open({title: 'Sure?'}));
  expect(functions()).toEqual(before);
});
