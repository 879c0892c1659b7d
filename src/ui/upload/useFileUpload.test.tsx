import {act, renderHook} from '@testing-library/react-native';
import {bindFileUploadResult} from '#/auth/realtime/privateUserChannel';
import {putFile} from '#/platform/fileTransfer';
import {uploadApi} from './api';
import {useFileUpload} from './useFileUpload';

jest.mock('#/platform/fileTransfer', () => ({putFile: jest.fn()}));
jest.mock('./api', () => ({uploadApi: {signUrl: jest.fn()}}));
jest.mock('#/auth/realtime/privateUserChannel', () => ({
  ...jest.requireActual('#/auth/realtime/privateUserChannel'),
  bindFileUploadResult: jest.fn(),
}));

const OWNER = {userId: 'me', entityId: 'team', entityType: 'team'} as const;
const FILE = {pathToFile: '/a.png', mimeType: 'image/png', target: 'teams-avatar'} as const;
const LIMIT = 15_000;

/** Renders the hook with mocked requests, which the test completes step by step. */
function setUp() {
  const bound = new Set<(message: {entity: object}) => void>();
  const signing: ((id: string) => void)[] = [];
  const sending: (() => void)[] = [];
  jest.mocked(uploadApi.signUrl).mockImplementation(
    () =>
      new Promise(resolve => {
        signing.push(id => resolve({data: {id, url: `https://store/${id}`}} as never));
      }),
  );
  jest.mocked(putFile).mockImplementation(() => new Promise(resolve => sending.push(resolve)));
  jest.mocked(bindFileUploadResult).mockImplementation((_, handler) => {
    bound.add(handler as never);
    return () => bound.delete(handler as never);
  });
  const view = renderHook(() => useFileUpload(OWNER));
  const state = () => {
    const [isUploading, data, error] = view.result.current;
    return {isUploading, id: data?.id, error};
  };
  return {
    ...view,
    bound,
    state,
    upload: (onError?: (error: unknown) => void) =>
      act(async () => void view.result.current[3]({...FILE, onError})),
    reset: () => act(async () => view.result.current[4]()),
    sign: (n: number, id: string) => act(async () => signing[n]?.(id)),
    send: (n: number) => act(async () => sending[n]?.()),
    tell: (entity: object) =>
      act(async () => {
        for (const handler of [...bound]) handler({entity});
      }),
    pass: (ms: number) => act(async () => jest.advanceTimersByTime(ms)),
  };
}

const IDLE = {isUploading: false, id: undefined, error: null};

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('fails if there is no result event within 15 seconds after the transfer', async () => {
  const {upload, sign, send, tell, pass, state, bound} = setUp();
  const onError = jest.fn();
  await upload(onError);
  await sign(0, 'a');
  await pass(10 * LIMIT);
  await send(0);
  await tell({id: 'foreign', status: 'error', error: {code: 'x'}});
  await pass(LIMIT - 1);
  expect(state()).toEqual({...IDLE, isUploading: true});
  await pass(1);
  expect(state()).toEqual({...IDLE, error: 'timeout'});
  expect(onError.mock.calls).toEqual([['timeout']]);
  expect(bound.size).toBe(0);

  await upload();
  expect(state()).toEqual({...IDLE, isUploading: true});
});

test.each(['signing', 'sending', 'waiting'])(
  'stops the upload on a reset while %s',
  async phase => {
    const {upload, reset, sign, send, tell, pass, state, bound, unmount} = setUp();
    const onError = jest.fn();
    await upload(onError);
    if (phase !== 'signing') await sign(0, 'a');
    if (phase === 'waiting') await send(0);
    await reset();
    expect(state()).toEqual(IDLE);

    await sign(0, 'a');
    await send(0);
    await tell({id: 'a', status: 'done'});
    await pass(2 * LIMIT);
    expect(state()).toEqual(IDLE);
    expect(onError).not.toHaveBeenCalled();
    expect(bound.size).toBe(0);

    // Unmounting the component also stops an upload.
    await upload(onError);
    await sign(1, 'b');
    unmount();
    expect(bound.size).toBe(0);
  },
);

test('ignores the first upload after a second one was started', async () => {
  const {upload, sign, send, tell, state} = setUp();
  await upload();
  await upload();
  await sign(1, 'new');
  await sign(0, 'old');
  await tell({id: 'old', status: 'done'});
  await tell({id: 'new', status: 'done'});
  expect(state()).toEqual({...IDLE, isUploading: true});
  await send(0);
  expect(state()).toEqual({...IDLE, id: 'new'});
});
