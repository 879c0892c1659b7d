/*
 * Runs the persistence code with a small Redux store on top of `localStorage`, through restarts,
 * unreadable slices, sign-outs and failing writes. A call of `startPhone` acts as an app start,
 * and a second call in the same test as a restart, because the two stores share nothing but the
 * storage. Tests await `restored` before they write, since a slice isn't stored until its old
 * content was read. Fakes of the storage and of `appState.onChange` cause the failures and the
 * move to the background.
 */
import {combineReducers, configureStore, type PayloadAction} from '@reduxjs/toolkit';
import {appState} from '#/platform/appState';
import {cleanOnUnauth} from './cleanOnUnauth';
import {createReducer} from './createReducer';
import {persistSlices, RESTORED, withRestoredSlices} from './persistence';
import {endSession, UNAUTH} from './session';

/**
 * Gives null for a missing item. This also goes through `getItem`, so a test that makes reads fail
 * must restore the spy before it calls this.
 */
const stored = (name: string) => JSON.parse(localStorage.getItem(name) ?? 'null');
/**
 * Even a pause of 0 ms lets pending promise callbacks run, and so lets a write that has already
 * started finish.
 */
const rest = (ms = 0) => new Promise(resolve => setTimeout(resolve, ms));

/** Creates a store that persists the slices `letters` and `drafts`, but not `open`. */
function startPhone() {
  const slice = (type: string) =>
    createReducer(
      {texts: {} as object, isOpen: false},
      {
        [type]: (state, texts: object) => ({...state, texts}),
      },
    );
  // Counts the entries of all lists in the restored slice: `{count: 0, ada: ['a']}` becomes
  // `{count: 1}`. A null value makes `Object.keys` throw, which is how a test gets a slice that is
  // valid JSON but can't be restored.
  const letters = createReducer({count: 0} as Record<string, unknown>, {
    [RESTORED]: state => ({count: Object.values(state).flatMap(Object.keys as never).length}),
  });
  const reducer = combineReducers({letters, drafts: slice('write'), open: slice('open')});
  // Collects the errors of both the reducer and the persistor, so a length of 1 also shows that
  // nothing was reported twice.
  const errors: unknown[] = [];
  const note = (error: unknown) => errors.push(error);
  const store = configureStore({reducer: withRestoredSlices(cleanOnUnauth(reducer), note)});
  const persistor = persistSlices(store, ['letters', 'drafts'], {
    // Only concerns stored content that isn't in the store yet. `cleanOnUnauth` gets no such
    // selector above, so a sign-out still empties `drafts` in the store.
    selectKeptSlices: () => ['drafts'],
    hasUserChanged: () => false,
    onError: note,
  });
  const write = (payload: object): PayloadAction<object> =>
    store.dispatch({type: 'write', payload});
  // The persistor compares session numbers when the store changes, so the session must end before
  // the dispatch. In the other order, the sign-out would look like an ordinary change and be
  // written after the usual delay.
  const signOut = () => {
    endSession();
    store.dispatch({type: UNAUTH});
  };
  return {store, persistor, errors, write, signOut, texts: () => store.getState().drafts.texts};
}

beforeEach(() => localStorage.clear());

test('restores persisted slices after a restart', async () => {
  const phone = startPhone();
  await phone.persistor.restored;
  phone.write({ada: 'hel'});
  phone.write({ada: 'hello'});
  phone.store.dispatch({type: 'open', payload: {ada: true}});
  // Long enough for the delay that collects changes. Both drafts fall into it, and the last one is
  // stored.
  await rest(300);
  expect(stored('drafts')).toEqual({texts: {ada: 'hello'}, isOpen: false});
  expect(stored('open')).toBeNull();

  // Data from an older app version lacks fields that were added later.
  localStorage.setItem('drafts', '{"texts":{"ada":"hello"}}');
  const restarted = startPhone();
  // Reading is asynchronous, so a new store still has its initial state here.
  expect(restarted.texts()).toEqual({});
  await restarted.persistor.restored;
  expect(restarted.store.getState().drafts).toEqual({texts: {ada: 'hello'}, isOpen: false});
});

test('writes changes immediately when the app moves to the background', async () => {
  let report: (state: string) => void = () => undefined;
  // `persistSlices` registers its listener while the store is being set up, so this fake must be
  // in place before `startPhone` runs.
  jest.spyOn(appState, 'onChange').mockImplementationOnce(listener => {
    report = listener;
    return () => undefined;
  });
  const phone = startPhone();
  await phone.persistor.restored;
  phone.write({ada: 'hello'});
  report('background');
  // Much shorter than the usual write delay, so only the move to the background can have caused
  // the write.
  await rest();
  expect(stored('drafts').texts).toEqual({ada: 'hello'});
});

test('reports and replaces an unreadable slice', async () => {
  localStorage.setItem('drafts', '{"texts":');
  const phone = startPhone();
  await phone.persistor.restored;
  // The read itself succeeds and only the parsing fails, so there is one error and no retry. The
  // slice then counts as damaged and may be overwritten.
  expect([phone.texts(), phone.errors.length]).toEqual([{}, 1]);
  phone.write({ada: 'hello'});
  await phone.persistor.flush();
  expect(stored('drafts').texts).toEqual({ada: 'hello'});
});

// The first three rows store a string, a list and null where the initial state has an object. Only
// that field falls back to its initial value, while `isOpen` is restored in each row.
test.each([
  ['"{\\"ada\\":\\"hello\\"}"', {}],
  ['["hello"]', {}],
  ['null', {}],
  ['{"ada":"hello"}', {ada: 'hello'}],
])('only restores fields with the expected type: %s', async (texts, expected) => {
  localStorage.setItem('drafts', `{"texts":${texts},"isOpen":true}`);
  const phone = startPhone();
  await phone.persistor.restored;
  expect(phone.store.getState().drafts).toEqual({texts: expected, isOpen: true});
});

describe('if the storage cannot be read at the start', () => {
  let report: (state: string) => void;
  let read: jest.SpyInstance;

  beforeEach(() => {
    localStorage.setItem('drafts', '{"texts":{"ada":"hello"}}');
    // The retries and the start limit must use the fake clock, so it is installed before a test
    // creates its store.
    jest.useFakeTimers();
    jest.spyOn(appState, 'onChange').mockImplementationOnce(listener => {
      report = listener;
      return () => undefined;
    });
    read = jest.spyOn(localStorage, 'getItem').mockImplementation(() => {
      throw new Error('The storage is busy');
    });
  });
  afterEach(() => {
    read.mockRestore();
    jest.useRealTimers();
  });

  test('retries for three seconds', async () => {
    const phone = startPhone();
    await jest.advanceTimersByTimeAsync(1400);
    read.mockRestore();
    await jest.advanceTimersByTimeAsync(200);
    // Nothing advances the fake clock during this wait. It can only end because a retry succeeded
    // within the 1600 ms that have passed, well before the limit of 3000 ms.
    await phone.persistor.restored;
    expect(phone.texts()).toEqual({ada: 'hello'});
  });

  test('starts without the slices, keeps them, and later adds them to new changes', async () => {
    const phone = startPhone();
    await jest.advanceTimersByTimeAsync(3000);
    await phone.persistor.restored;
    phone.write({bob: 'hi'});
    // Neither this nor the flush may write `drafts`, because its stored content is still unread
    // and would be lost.
    report('background');
    await phone.persistor.flush();
    // No slice can be read, so the limit of ten reads for a damaged slice doesn't apply and the
    // retries go on.
    await jest.advanceTimersByTimeAsync(60_000);
    read.mockRestore();
    expect(stored('drafts').texts).toEqual({ada: 'hello'});

    await jest.advanceTimersByTimeAsync(10_000);
    expect(phone.texts()).toEqual({ada: 'hello', bob: 'hi'});
    // The early change makes the merged slice differ from the stored one, so it is written again.
    expect(stored('drafts').texts).toEqual({ada: 'hello', bob: 'hi'});
  });

  test('restores and writes the other slices if one is damaged, and finally replaces it', async () => {
    localStorage.setItem('letters', 'damaged');
    read.mockImplementation(name => {
      if (name === 'letters') throw new Error('This row is damaged');
      return '{"texts":{"ada":"hello"}}';
    });
    const phone = startPhone();
    await jest.advanceTimersByTimeAsync(3000);
    await phone.persistor.restored;
    expect(phone.texts()).toEqual({ada: 'hello'});
    phone.write({bob: 'hi'});
    await phone.persistor.flush();
    // Since `drafts` was readable, `letters` counts as damaged after ten failed reads, which take
    // about half a minute. Its current state then replaces the stored text.
    await jest.advanceTimersByTimeAsync(60_000);
    read.mockRestore();
    // Unlike in the previous test, `ada` is gone: `drafts` was already restored, so the new texts
    // replaced the old ones as usual.
    expect(stored('drafts').texts).toEqual({bob: 'hi'});
    expect(stored('letters')).toEqual({count: 0});
  });
});

test('reports an invalid slice and still restores the others', async () => {
  localStorage.setItem('letters', '{"ada":null}');
  localStorage.setItem('drafts', '{"texts":{"ada":"hello"}}');
  const phone = startPhone();
  await phone.persistor.restored;
  expect([phone.texts(), phone.errors.length]).toEqual([{ada: 'hello'}, 1]);
});

test('clears the stored slices immediately after a sign-out', async () => {
  const phone = startPhone();
  await phone.persistor.restored;
  phone.write({ada: 'hello'});
  await phone.persistor.flush();
  phone.signOut();
  await rest();
  expect(stored('drafts').texts).toEqual({});
});

test('after a sign-out during the restore, only restores the slices to keep', async () => {
  localStorage.setItem('letters', '{"ada":["a"]}');
  localStorage.setItem('drafts', '{"texts":{"ada":"hello"}}');
  const restarted = startPhone();
  restarted.signOut();
  await restarted.persistor.restored;
  expect(restarted.texts()).toEqual({ada: 'hello'});
  // `letters` isn't kept after a sign-out, so its unread content is overwritten with the initial
  // state.
  expect([stored('letters'), stored('drafts').texts]).toEqual([{count: 0}, {ada: 'hello'}]);
});

test('retries failed writes with growing delays', async () => {
  const phone = startPhone();
  await phone.persistor.restored;
  const write = jest.spyOn(localStorage, 'setItem').mockImplementation(() => {
    throw new Error('The storage is full');
  });
  jest.useFakeTimers();
  for (let second = 0; second < 3600; second++) {
    // Each text is new, so the slice changes every second for an hour. A change doesn't start
    // another timer while a retry is pending, so the number of writes depends on the growing
    // delays, which end at ten minutes.
    phone.write({ada: String(second)});
    await jest.advanceTimersByTimeAsync(1000);
  }
  expect(write.mock.calls.length).toBeLessThan(25);
  jest.useRealTimers();
  write.mockRestore();
});

test('repeats a failed write with the next one', async () => {
  const phone = startPhone();
  await phone.persistor.restored;
  const {setItem} = localStorage;
  localStorage.setItem = () => {
    throw new Error('The storage is full');
  };
  phone.write({ada: 'hello'});
  // Resolves although the write fails, because the error goes to `onError`.
  await phone.persistor.flush();
  localStorage.setItem = setItem;
  expect(phone.errors).toEqual([new Error('The storage is full')]);
  // There is no new change here. The failed slice was marked as unsaved again, so this flush
  // includes it.
  await phone.persistor.flush();
  expect(stored('drafts').texts).toEqual({ada: 'hello'});
});
