/*
 * Tests what happens to a picture when its chat is left before the upload ends. Each test starts
 * an upload in one chat, switches to "bob", and then ends the upload by hand through the callbacks
 * given to the mocked `startUpload`. The outcome is read from the store or the mocked alert,
 * because the first chat is no longer on screen.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {Channel} from '#/chat/screens/channel/Channel';
import type {ChannelType} from '#/chat/state/addressing/channelTypes';
import {entityBlockedAction} from '#/chat/state/channels/actions';
import {reconnectedAction} from '#/chat/state/connectionState';
import {joinTracker} from '#/chat/state/rooms/trackers';
import {endSession} from '#/core/store/session';
import {showNativeAlert} from '#/platform/nativeAlert';
import {startUpload, type UploadCallbacks} from '#/ui/upload/startUpload';
import {renderInApp} from '../../../../tests/renderInApp';

jest.mock('#/platform/nativeAlert', () => ({showNativeAlert: jest.fn()}));
jest.mock('#/platform/picturePicker', () => ({
  pickPicture: async () => ({uri: 'blob:1', path: '/1.png', mime: 'image/png'}),
}));
jest.mock('#/platform/random', () => ({randomId: () => 'an id'}));
jest.mock('#/ui/upload/startUpload', () => ({startUpload: jest.fn()}));

/**
 * The `key` makes React unmount the old channel when the id changes. Without it, the same
 * component would only get new props.
 */
const showChat = (id: string, channelType: ChannelType = 'USER') => (
  <Channel key={id} channelId={id} channelType={channelType} shouldMarkAsRead />
);

/** Sends a picture in a chat, and opens another chat before the upload is complete. */
async function leaveDuringUpload(chat = showChat('ann'), state: object = {}) {
  const {store, rerender} = renderInApp(chat, {state: {session: {guid: 'me'}, ...state} as never});
  // The asynchronous `act` lets the mocked picker's promise resolve, so that `startUpload` has
  // been called before the chat changes.
  await act(async () => fireEvent.press(screen.getByRole('button', {name: 'Send an image'})));
  rerender(showChat('bob'));
  // The callbacks are the third argument. The last call is the right one even after earlier tests,
  // because each use of this helper starts its own upload.
  const report = jest.mocked(startUpload).mock.lastCall?.[2] as UploadCallbacks;
  // Reads the store when called, so that it includes messages added after the upload.
  const sent = () => Object.values(store.getState().localMessages.ann ?? {});
  const succeed = () => act(() => report.onSuccess({id: 'up'} as never));
  return {store, report, sent, succeed};
}

beforeEach(() => {
  // The chat loads its history in a timer. A real one would update the components outside of `act`.
  jest.useFakeTimers();
  // Calls from an earlier test would otherwise satisfy `toHaveBeenCalledWith`.
  jest.mocked(showNativeAlert).mockClear();
});
afterEach(() => jest.useRealTimers());

test('sends a picture to the original chat if another chat is opened during the upload', async () => {
  const {sent, succeed} = await leaveDuringUpload();
  succeed();
  expect(sent()).toMatchObject([{to: 'ann', uploadId: 'up', previewUri: 'blob:1', body: ''}]);
});

test('joins the room again to send a picture if the chat reconnected after the room was closed', async () => {
  const {store, succeed} = await leaveDuringUpload(showChat('match-1', 'MATCH_ROOM'), {
    roomOpenings: {'match-1': 'open'},
    subscriptions: {'match-1': 'ALL'},
  });
  // The reconnect closes the rooms while "bob" is on screen, so no screen of "match-1" is left to
  // open it again. The join request has to come from sending the picture.
  act(() => void store.dispatch(reconnectedAction()));
  succeed();
  expect(joinTracker.selectRequest(store.getState(), {channelId: 'match-1'})).toBeDefined();
});

test('reports a failed upload even if the chat was closed', async () => {
  const {report, sent} = await leaveDuringUpload();
  act(() => report.onFailure('timeout'));
  expect(showNativeAlert).toHaveBeenCalledWith(expect.objectContaining({title: 'Upload error'}));
  expect(sent()).toEqual([]);
});

test('sends no picture after a sign-out or to a user who was blocked during the upload', async () => {
  const blocked = await leaveDuringUpload();
  // The block arrives after the upload has started, so a check made only at the start would miss
  // it.
  act(() => void blocked.store.dispatch(entityBlockedAction({entityId: 'ann'})));
  blocked.succeed();
  expect(blocked.sent()).toEqual([]);

  const signedOut = await leaveDuringUpload();
  endSession();
  signedOut.succeed();
  expect(signedOut.sent()).toEqual([]);
});
