/*
 * Runs real stores through restarts, sign-ins, sign-outs and storage failures, and checks which
 * data survives. A restart is simulated by a second store on the same storage: `flush` completes
 * the first store's writes, and `restored` tells when the second one can be inspected. Many tests
 * are about ownership, because saved drafts and searches may only reappear for the player who made
 * them. The last tests cover the reset at sign-out, thunks and failing sagas.
 */
import {take} from 'redux-saga/effects';
import {fetchCurrentSessionSuccess} from '#/auth/session/actions';
import {authSuccess, logout, unauth} from '#/auth/tokens/actions';
import {createChatServices} from '#/chat/connection/createChatServices';
import {chatMessageSentAction, setMessageDraft} from '#/chat/state/messages/actions';
import {saveMessageDraft} from '#/chat/state/messages/thunks';
import {appStateActive} from '#/core/device/appState';
import {setCodePushVersion, setIsAppInitialized} from '#/core/device/init';
import {setCurrentGame} from '#/core/memory/currentGame';
import {openFormReaders, saveDraft, selectDraft} from '#/core/memory/drafts';
import {addFriendsRecentSearch} from '#/core/memory/recentSearch';
import {runEffect, select} from '#/core/workers/effects';
import {isolateErrors, restartOnError} from '#/core/workers/errorHandling';
import {appState} from '#/platform/appState';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {joinQueueAdded} from '#/tournaments/data/joinQueue/slices';
import {createAppStore} from './createAppStore';

test('restores the selected game after a restart', async () => {
  const first = createAppStore();
  await first.persistor.restored;
  first.store.dispatch(setCurrentGame('cs2'));
  // Without this, the second store could read the storage before the game is written.
  await first.persistor.flush();
  const {store, persistor} = createAppStore();
  await persistor.restored;
  expect(store.getState().currentGame.entity.currentGame).toBe('cs2');
});

test('restores an open form if the app was terminated, but not if the form was closed', async () => {
  const listeners: ((state: string) => void)[] = [];
  // Collects the listeners, so the test can move the app to the background itself.
  jest.spyOn(appState, 'onChange').mockImplementation(listener => {
    listeners.push(listener);
    return () => undefined;
  });
  const {store, persistor} = createAppStore();
  await persistor.restored;
  const read = () => saveDraft('createTeam', {name: 'Late Shift', tag: ''});
  openFormReaders.add(read);
  // The form's reader is registered only during this loop, so its draft must be collected
  // synchronously.
  for (const listener of listeners) listener('background');
  openFormReaders.clear();
  // Gives the writes that the listeners started a chance to finish.
  await new Promise(resolve => setTimeout(resolve));
  const draftAfterRestart = async () => {
    const next = createAppStore();
    await next.persistor.restored;
    return selectDraft(next.store.getState(), 'createTeam')?.name;
  };
  // The draft goes to the storage but not into the running store, where the open form still holds
  // the text.
  expect(selectDraft(store.getState(), 'createTeam')).toBeUndefined();
  expect(await draftAfterRestart()).toBe('Late Shift');

  // The player returned to the app and closed the form.
  store.dispatch(appStateActive());
  // No form is open any more, so this flush must replace the stored draft.
  await persistor.flush();
  expect(await draftAfterRestart()).toBeUndefined();

  // The form closed while the app was moving to the background.
  openFormReaders.add(read);
  // The form is open at `inactive` but closed by `background`. The second pass has to undo the
  // draft that the first one saved.
  for (const state of ['inactive', 'background']) {
    for (const listener of listeners) listener(state);
    openFormReaders.clear();
  }
  await new Promise(resolve => setTimeout(resolve));
  expect(await draftAfterRestart()).toBeUndefined();
});

test('hides the data of the previous player, even if that player never signed out', async () => {
  const signIn = ({store}: Pick<ReturnType<typeof createAppStore>, 'store'>, guid: string) =>
    store.dispatch(fetchCurrentSessionSuccess({guid} as never, {}));
  const first = createAppStore();
  await first.persistor.restored;
  signIn(first, 'ann');
  first.store.dispatch(setMessageDraft('cem', 'a secret'));
  first.store.dispatch(addFriendsRecentSearch({guid: 'cem'}));
  first.store.dispatch(saveDraft('createTeam', {name: 'Secret', tag: ''}));
  await first.persistor.flush();

  const next = createAppStore();
  // Reads the state at each call, so the same check works before and after the change of player.
  const found = () => {
    const {messageDraft, recentSearch, drafts} = next.store.getState();
    return [messageDraft.entities.cem, recentSearch.friends.length, drafts.kept.createTeam?.name];
  };
  await next.persistor.restored;
  signIn(next, 'ann');
  expect(found()).toEqual(['a secret', 1, 'Secret']);
  // There was no sign-out in between, so the new ID alone must clear the data of ann.
  signIn(next, 'bob');
  expect(found()).toEqual([undefined, 0, undefined]);
});

test('keeps the drafts and join queues of an expired session, but only for the same player', () => {
  const {store} = createAppStore();
  const signIn = (guid: string) => store.dispatch(fetchCurrentSessionSuccess({guid} as never, {}));
  const found = () => {
    const {messageDraft, localMessages, drafts, awaitedJoinQueues} = store.getState();
    return [
      messageDraft.entities.cem,
      localMessages.cem?.m?.status,
      drafts.kept.createTeam?.name,
      awaitedJoinQueues.entity[0],
    ];
  };
  signIn('ann');
  store.dispatch(authSuccess({access_token: 'a'}));
  store.dispatch(joinQueueAdded('cup'));
  const message = {channelId: 'cem', id: 'm', body: 'sent', from: 'ann', timestamp: 1};
  // This message is expected back as `failed` after the session has expired.
  store.dispatch(chatMessageSentAction({message} as never));
  const read = () => saveDraft('createTeam', {name: 'Late Shift', tag: ''});
  // The reader has to be registered while `unauth` is dispatched, because that is when the open
  // form's content is kept.
  openFormReaders.add(read);
  // `unauth` without a preceding `logout` stands for an expired session, which keeps the player's
  // work.
  store.dispatch(unauth());
  openFormReaders.clear();
  // The message composer saves its draft when its screen closes, which is after the sign-out.
  store.dispatch(saveMessageDraft({channelId: 'cem', userId: 'ann', draft: 'half a'}) as never);
  signIn('ann');
  expect(found()).toEqual(['half a', 'failed', 'Late Shift', 'cup']);
  store.dispatch(unauth());
  signIn('bob');
  expect(found()).toEqual([undefined, undefined, undefined, undefined]);
});

test.each([true, false])(
  'deletes all drafts if the app is terminated during "Logout" (signed out before restoring: %s)',
  async isEarly => {
    const first = createAppStore();
    await first.persistor.restored;
    first.store.dispatch(fetchCurrentSessionSuccess({guid: 'ann'} as never, {}));
    first.store.dispatch(setMessageDraft('cem', 'a secret'));
    // Only `logout` is dispatched here. The matching `unauth` comes from the next store, as if the
    // app was terminated between the two.
    first.store.dispatch(logout());
    // This response was still in flight when the player signed out.
    first.store.dispatch(fetchCurrentSessionSuccess({guid: 'ann'} as never, {}));
    await first.persistor.flush();

    const {store, persistor} = createAppStore();
    // The sign-out can come before or after the saved data is loaded. In the early case, the data
    // that arrives later must not bring the draft back.
    if (isEarly) store.dispatch(unauth());
    await persistor.restored;
    if (!isEarly) store.dispatch(unauth());
    await persistor.flush();
    // Even the same player gets no drafts back after pressing "Logout".
    store.dispatch(fetchCurrentSessionSuccess({guid: 'ann'} as never, {}));
    expect(store.getState().messageDraft.entities).toEqual({});
    // An empty slice in memory doesn't prove that the text is gone from the storage, so check that
    // too.
    expect(localStorage.getItem('messageDraft')).not.toContain('a secret');
  },
);

test.each([
  ['the player presses "Logout"', [logout(), unauth()]],
  ['another player signs in', [fetchCurrentSessionSuccess({guid: 'bob'} as never, {})]],
])('deletes drafts that could not be read at the start if %s', async (_, actions) => {
  const first = createAppStore();
  await first.persistor.restored;
  first.store.dispatch(fetchCurrentSessionSuccess({guid: 'ann'} as never, {}));
  first.store.dispatch(setMessageDraft('cem', 'a secret'));
  await first.persistor.flush();

  // Every read fails from before the store is created until `mockRestore`.
  const read = jest.spyOn(localStorage, 'getItem').mockImplementation(() => {
    throw new Error('The storage is busy');
  });
  const {store, persistor} = createAppStore();
  for (const action of actions) store.dispatch(action);
  // Lets some time pass while reads still fail, so that the actions are handled before any draft
  // is available.
  await new Promise(resolve => setTimeout(resolve, 20));
  read.mockRestore();
  // The storage can be read again by now, so the old draft would return here if the actions hadn't
  // marked it for deletion.
  await persistor.restored;
  await persistor.flush();
  expect(store.getState().messageDraft.entities).toEqual({});
  expect(localStorage.getItem('messageDraft')).not.toContain('a secret');
});

test('deletes drafts that still cannot be read when another player signs in', async () => {
  localStorage.setItem('owner', '{"guid":"ann"}');
  localStorage.setItem('messageDraft', '{"entities":{"cem":"a secret"}}');
  // Keeps the real function, because the mock would otherwise call itself for the other names.
  const {getItem} = localStorage;
  const read = jest.spyOn(localStorage, 'getItem').mockImplementation(name => {
    // Only the drafts are unreadable. The owner can still be read, so the store can tell that bob
    // is someone else.
    if (name === 'messageDraft') throw new Error('This row is damaged');
    return getItem.call(localStorage, name);
  });
  const {store, persistor} = createAppStore();
  await new Promise(resolve => setTimeout(resolve));
  store.dispatch(fetchCurrentSessionSuccess({guid: 'bob'} as never, {}));
  // Writing still works, so the unreadable drafts can be replaced without knowing their content.
  await persistor.flush();
  read.mockRestore();
  expect(localStorage.getItem('messageDraft')).not.toContain('a secret');
});

test.each([320, 2000])(
  'hides the data of the previous player if the phone needs %i ms to read each slice',
  async duration => {
    localStorage.setItem('owner', '{"guid":"ann"}');
    localStorage.setItem('messageDraft', '{"entities":{"cem":"a secret"}}');
    localStorage.setItem('recentSearch', '{"friends":[{"guid":"cem"}]}');
    jest.useFakeTimers();
    const {get} = keyValueStorage;
    let lastRead: Promise<unknown> = Promise.resolve();
    const read = jest.spyOn(keyValueStorage, 'get').mockImplementation(async name => {
      // Chains the reads, so they finish one after another. At 320 ms, the third read ends after
      // 960 ms. At 2000 ms, the first ends after 2000 ms and the second only after 4000 ms.
      lastRead = lastRead.then(() => new Promise(resolve => setTimeout(resolve, duration)));
      await lastRead;
      return get(name);
    });
    const {store, persistor} = createAppStore();
    await jest.advanceTimersByTimeAsync(3000);
    // The fake clock stands still here, so `restored` must have resolved within the 3000 ms. With
    // slow reads, that is before the second read has finished.
    await persistor.restored;
    store.dispatch(fetchCurrentSessionSuccess({guid: 'bob'} as never, {}));
    // Leaves time for 15 more reads of 2000 ms, so slices that arrive after the sign-in are
    // covered as well.
    await jest.advanceTimersByTimeAsync(30_000);
    const {messageDraft, recentSearch} = store.getState();
    expect([messageDraft.entities, recentSearch.friends]).toEqual([{}, []]);
    read.mockRestore();
    jest.useRealTimers();
  },
);

test('resets the state at sign-out, except for the connection and the startup progress', () => {
  const {store} = createAppStore();
  const initial = store.getState();
  store.dispatch({type: 'OFFLINE'});
  store.dispatch(setIsAppInitialized(true));
  store.dispatch(setCodePushVersion('v7'));
  store.dispatch(setCurrentGame('cs2'));
  store.dispatch(logout());
  store.dispatch(unauth());
  // The selected game and the code push version are back at their initial values. Only the
  // connection and `appInitialized` keep what was dispatched.
  expect(store.getState()).toEqual({
    ...initial,
    internetConnection: false,
    init: {...initial.init, appInitialized: true},
  });

  const state = store.getState();
  store.dispatch({type: 'nobody/knows/this'});
  // `toBe` compares the reference. An unknown action must not create a new state object, or
  // subscribers would see a change.
  expect(store.getState()).toBe(state);
});

test('passes the services to thunks, and hides thunks from sagas', () => {
  const services = createChatServices();
  const {store} = createAppStore({}, services);
  const seen: unknown[] = [];
  store.runSaga(function* watch(): Generator {
    while (true) {
      // Takes every action that reaches the sagas, and notes the selected game at that moment.
      const {type} = yield* runEffect(take('*'));
      seen.push([type, yield* select(({currentGame}) => currentGame.entity.currentGame)]);
    }
  });
  const result = store.dispatch((dispatch, _getState, extra: unknown) => {
    dispatch(setCurrentGame('cs2'));
    return extra;
  });
  expect(result).toBe(services);
  // The thunk itself is missing from the list. The game is already `cs2`, because the saga
  // middleware passes an action to the reducers before the sagas.
  expect(seen).toEqual([['currentGame', 'cs2']]);
});

test('logs and restarts a saga that fails', async () => {
  const {store} = createAppStore();
  Object.assign(globalThis, {__IS_NOT_NODE_TEST__: true, __SIMPLE_CONSOLE__: 'false'});
  const log = jest.spyOn(console, 'error').mockImplementation();
  // Must come before the first failure, so that the delay before the restart runs on the fake
  // clock.
  jest.useFakeTimers();
  const heard: string[] = [];
  const listen = (name: string, isWeak: boolean) =>
    function* worker(): Generator {
      while (true) {
        yield take('event');
        heard.push(name);
        // The weak workers fail after recording an event, so `heard` shows that they were running.
        if (isWeak) throw new Error('Too much');
      }
    };
  store.runSaga(restartOnError(listen('weak', true)));
  store.runSaga(restartOnError(listen('strong', false)));
  const task = store.runSaga(isolateErrors(listen('single', true)));

  store.dispatch({type: 'event'});
  // Resolves although the worker threw, because `isolateErrors` ends the saga without passing the
  // error on.
  await task.toPromise();
  store.dispatch({type: 'event'});
  // The first event reaches all three workers, the second only the strong one, because the weak
  // one is still waiting for its restart and the single one has ended. `splice(0)` also empties
  // the list for the last check.
  expect(heard.splice(0)).toEqual(['weak', 'strong', 'single', 'strong']);
  expect(log).toHaveBeenCalledTimes(2);
  expect(log).toHaveBeenCalledWith(new Error('Too much'), {
    extra: [['sagaStack', expect.stringContaining('worker')]],
  });

  await jest.advanceTimersByTimeAsync(1000);
  store.dispatch({type: 'event'});
  expect(heard).toContain('weak');
  jest.useRealTimers();
});
