/*
 * Takes the upload hook through signing, transfer and result event one step at a time, on a fake
 * clock. Only those three outside calls are mocked, so the hook and `startUpload` run together as
 * in the app. The mocked promises stay pending until a test resolves them, which lets it choose
 * the order in which responses and events arrive.
 */
import {act, renderHook} from '@testing-library/react-native';
import {bindFileUploadResult} from '#/auth/realtime/privateUserChannel';
import {putFile} from '#/platform/fileTransfer';
import {uploadApi} from './api';
import {useFileUpload} from './useFileUpload';

jest.mock('#/platform/fileTransfer', () => ({putFile: jest.fn()}));
jest.mock('./api', () => ({uploadApi: {signUrl: jest.fn()}}));
// `startUpload` also needs the real `isUploadResultError` from this module, so only the binding is
// replaced.
jest.mock('#/auth/realtime/privateUserChannel', () => ({
  ...jest.requireActual('#/auth/realtime/privateUserChannel'),
  bindFileUploadResult: jest.fn(),
}));

const OWNER = {userId: 'me', entityId: 'team', entityType: 'team'} as const;
const FILE = {pathToFile: '/a.png', mimeType: 'image/png', target: 'teams-avatar'} as const;
/**
 * Must equal the constant in `startUpload`, which isn't exported.
 */
const RESULT_TIMEOUT = 15_000;

/** Renders the hook with mocked requests, which the test completes step by step. */
function setUp() {
  const resultHandlers = new Set<(message: {entity: object}) => void>();
  // Entry n belongs to the nth call, counted from 0 within one test.
  const resolveSigning: ((id: string) => void)[] = [];
  const resolveTransfer: (() => void)[] = [];
  jest.mocked(uploadApi.signUrl).mockImplementation(
    () =>
      new Promise(resolve => {
        resolveSigning.push(id => resolve({data: {id, url: `https://store/${id}`}} as never));
      }),
  );
  jest
    .mocked(putFile)
    .mockImplementation(() => new Promise(resolve => resolveTransfer.push(resolve)));
  // Unbinding removes the handler, so an empty set shows that an upload has cleaned up after
  // itself.
  jest.mocked(bindFileUploadResult).mockImplementation((_, handler) => {
    resultHandlers.add(handler as never);
    return () => resultHandlers.delete(handler as never);
  });
  const view = renderHook(() => useFileUpload(OWNER));
  const getState = () => {
    const [isUploading, data, error] = view.result.current;
    return {isUploading, id: data?.id, error};
  };
  return {
    ...view,
    resultHandlers,
    getState,
    // `void` drops the promise of the upload. Otherwise `act` would wait for a transfer that the
    // test completes only later.
    upload: (onError?: (error: unknown) => void) =>
      act(async () => void view.result.current[3]({...FILE, onError})),
    reset: () => act(async () => view.result.current[4]()),
    // Does nothing if call n was never made, and resolving the same call twice has no effect. The
    // reset test relies on both.
    finishSigning: (n: number, id: string) => act(async () => resolveSigning[n]?.(id)),
    finishTransfer: (n: number) => act(async () => resolveTransfer[n]?.()),
    emitResult: (entity: object) =>
      act(async () => {
        // Iterates over a copy, because a handler can unbind itself while it runs.
        for (const handler of [...resultHandlers]) handler({entity});
      }),
    advanceTime: (ms: number) => act(async () => jest.advanceTimersByTime(ms)),
  };
}

const IDLE = {isUploading: false, id: undefined, error: null};

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('fails if there is no result event within 15 seconds after the transfer', async () => {
  const {upload, finishSigning, finishTransfer, emitResult, advanceTime, getState, resultHandlers} =
    setUp();
  const onError = jest.fn();
  await upload(onError);
  await finishSigning(0, 'a');
  // The timer starts only when the transfer has ended, so even 150 seconds of sending cause no
  // timeout.
  await advanceTime(10 * RESULT_TIMEOUT);
  await finishTransfer(0);
  await emitResult({id: 'foreign', status: 'error', error: {code: 'x'}});
  // After 14,999 ms the upload still waits, and the next millisecond completes the 15,000.
  await advanceTime(RESULT_TIMEOUT - 1);
  expect(getState()).toEqual({...IDLE, isUploading: true});
  await advanceTime(1);
  expect(getState()).toEqual({...IDLE, error: 'timeout'});
  expect(onError.mock.calls).toEqual([['timeout']]);
  expect(resultHandlers.size).toBe(0);

  await upload();
  expect(getState()).toEqual({...IDLE, isUploading: true});
});

test.each(['signing', 'sending', 'waiting'])(
  'stops the upload on a reset while %s',
  async phase => {
    const {
      upload,
      reset,
      finishSigning,
      finishTransfer,
      emitResult,
      advanceTime,
      getState,
      resultHandlers,
      unmount,
    } = setUp();
    const onError = jest.fn();
    await upload(onError);
    if (phase !== 'signing') await finishSigning(0, 'a');
    if (phase === 'waiting') await finishTransfer(0);
    await reset();
    expect(getState()).toEqual(IDLE);

    // These late steps must change nothing. If the reset came during signing, the URL arrives only
    // now, and the upload ends before it binds a handler or sends the file.
    await finishSigning(0, 'a');
    await finishTransfer(0);
    await emitResult({id: 'a', status: 'done'});
    await advanceTime(2 * RESULT_TIMEOUT);
    expect(getState()).toEqual(IDLE);
    expect(onError).not.toHaveBeenCalled();
    expect(resultHandlers.size).toBe(0);

    // Unmounting the component also stops an upload.
    await upload(onError);
    // Index 1, because the upload that was reset made signing call 0.
    await finishSigning(1, 'b');
    unmount();
    expect(resultHandlers.size).toBe(0);
  },
);

test('ignores the first upload after a second one was started', async () => {
  const {upload, finishSigning, finishTransfer, emitResult, getState} = setUp();
  await upload();
  await upload();
  await finishSigning(1, 'new');
  // The old upload was stopped while signing, so it returns here without binding a handler or
  // starting a transfer.
  await finishSigning(0, 'old');
  await emitResult({id: 'old', status: 'done'});
  await emitResult({id: 'new', status: 'done'});
  expect(getState()).toEqual({...IDLE, isUploading: true});
  // Transfer 0 belongs to the new upload, since the old one never got that far. The result that
  // came earlier was kept and is reported now.
  await finishTransfer(0);
  expect(getState()).toEqual({...IDLE, id: 'new'});
});
