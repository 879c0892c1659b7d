import {act, fireEvent, screen} from '@testing-library/react-native';
import {Channel} from '#/chat/screens/channel/Channel';
import {entityBlockedAction} from '#/chat/state/channels/actions';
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

const chatWith = (id: string) => (
  <Channel key={id} channelId={id} channelType="USER" shouldMarkAsRead />
);

/** Sends a picture to Ann, and opens another chat before the upload is complete. */
async function leaveDuringUpload() {
  const {store, rerender} = renderInApp(chatWith('ann'), {state: {session: {guid: 'me'}} as never});
  await act(async () => fireEvent.press(screen.getByRole('button', {name: 'Send an image'})));
  rerender(chatWith('bob'));
  const report = jest.mocked(startUpload).mock.lastCall?.[2] as UploadCallbacks;
  const sent = () => Object.values(store.getState().localMessages.ann ?? {});
  const succeed = () => act(() => report.onSuccess({id: 'up'} as never));
  return {store, report, sent, succeed};
}

beforeEach(() => jest.mocked(showNativeAlert).mockClear());

test('sends a picture to the original chat if another chat is opened during the upload', async () => {
  const {sent, succeed} = await leaveDuringUpload();
  succeed();
  expect(sent()).toMatchObject([{to: 'ann', uploadId: 'up', previewUri: 'blob:1', body: ''}]);
});

test('reports a failed upload even if the chat was closed', async () => {
  const {report, sent} = await leaveDuringUpload();
  act(() => report.onFailure('timeout'));
  expect(showNativeAlert).toHaveBeenCalledWith(expect.objectContaining({title: 'Upload error'}));
  expect(sent()).toEqual([]);
});

test('sends no picture after a sign-out or to a user who was blocked during the upload', async () => {
  const blocked = await leaveDuringUpload();
  act(() => void blocked.store.dispatch(entityBlockedAction({entityId: 'ann'})));
  blocked.succeed();
  expect(blocked.sent()).toEqual([]);

  const signedOut = await leaveDuringUpload();
  endSession();
  signedOut.succeed();
  expect(signedOut.sent()).toEqual([]);
});
