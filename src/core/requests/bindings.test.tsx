/*
 * Tests the hooks that connect components to requests and socket subscriptions, using a real store
 * and a mocked fetch function. A test renders a hook, resolves or rejects the pending responses by
 * their index, and then checks both what the hook returns and which arguments were sent. Indexes
 * follow the order in which requests were sent, so an additional request shifts the later ones.
 * Actions such as `REALTIME_RESUMED` and `POLL_TICK` are dispatched by hand to trigger background
 * requests. Tests of retries replace the timers, so that an hour of delays passes at once.
 */
import {act, renderHook, waitFor} from '@testing-library/react-native';
import type {PropsWithChildren} from 'react';
import {Provider} from 'react-redux';
import {createTeamStore, type Team} from '../../../tests/teamStore';
import type {CreateRequestOptions} from './createRequest';
import {
  createUseDispatchableRequestHook,
  getDispatchableHookError,
  useAwaitableDispatch,
} from './createUseDispatchableRequestHook';
import {createUseLoadMoreRequestHook} from './createUseLoadMoreRequestHook';
import {createUsePaginatedRequestHook} from './createUsePaginatedRequestHook';
import {createUseRequestHook} from './createUseRequestHook';
import {createUseSocketActionHook} from './createUseSocketActionHook';
import type {ArgsOrFunction} from './requestArgsHooks';
import {createSelectEntityByRequest, createSelectEntityListByRequest} from './selectors';
import type {RequestOptions} from './types';
import {useLoadAllPages} from './useLoadAllPages';

interface Args {
  id?: string;
  offset?: number;
}

/**
 * Creates a separate store for each call, so cached responses don't leak from one test into
 * another. Hooks that are rendered with the same setting share its store and its cache.
 */
function setUp(options?: CreateRequestOptions<Args, unknown>) {
  const setting = createTeamStore<Args>(options);
  const wrapper = ({children}: PropsWithChildren) => (
    <Provider store={setting.store}>{children}</Provider>
  );
  /** Renders a hook and counts its renders. */
  function renderWithStore<P, T>(useHook: (props: P) => T, initialProps: P) {
    let renderCount = 0;
    const view = renderHook(
      (props: P) => {
        // The count is raised inside the callback that runs the hook, so it includes the first
        // render. Tests compare it with an earlier count instead of expecting a fixed number.
        renderCount += 1;
        return useHook(props);
      },
      {wrapper, initialProps},
    );
    return {...view, renderCount: () => renderCount};
  }
  /** Resolves the nth request with a result, or rejects it with an error. */
  const answer = (n: number, result: unknown) =>
    act(async () => {
      // A missing request is skipped silently because of the `?.`. A wrong index therefore shows
      // up only in the expectations that follow.
      if (result instanceof Error) setting.pendingResponses[n]?.reject(result);
      else setting.pendingResponses[n]?.resolve(result);
    });
  const sent = () => setting.fetchTeam.mock.calls.map(([args]) => args);
  return {...setting, renderWithStore, answer, sent};
}

const selectTeam = createSelectEntityByRequest<Team>();
const selectTeams = createSelectEntityListByRequest<Team>();

/**
 * Stands for arguments that can't be computed yet. The hooks accept a function as arguments, and
 * treat an error thrown by it as a reason to wait instead of letting it reach the component.
 */
const throwUnknownArgs = (): Args => {
  throw new Error('The user is unknown');
};

describe('a request hook', () => {
  test('loads data, keeps it during a refetch, and returns the error of a failed refetch', async () => {
    const {getTeam, renderWithStore, answer, sent} = setUp();
    const useTeam = createUseRequestHook(getTeam, selectTeam);
    const {result} = renderWithStore(() => useTeam({id: 'a'}), undefined);
    expect(result.current).toMatchObject({isLoading: true, status: 'loading'});
    await answer(0, {id: 'a'});
    const loaded = {data: {id: 'a'}, isLoading: false, isRevalidating: false, status: 'loaded'};
    expect(result.current).toMatchObject(loaded);

    act(() => result.current.revalidate());
    // The response is still fresh, so revalidating without `force` sends nothing.
    expect(sent()).toHaveLength(1);
    act(() => result.current.revalidate({force: true}));
    // During a refetch `isLoading` stays false and the data stays visible. Only `isRevalidating`
    // and `status` tell that a request is running.
    expect(result.current).toMatchObject({...loaded, isRevalidating: true, status: 'loading'});
    const failure = new Error('down');
    await answer(1, failure);
    expect(result.current).toMatchObject({...loaded, status: 'failed', error: failure});
  });

  test('waits for its arguments and refetches when they change', async () => {
    const {getTeam, renderWithStore, answer, sent} = setUp();
    const useTeam = createUseRequestHook(getTeam, selectTeam);
    const {result, rerender} = renderWithStore(
      (args: ArgsOrFunction<Args>) => useTeam(args),
      throwUnknownArgs as ArgsOrFunction<Args>,
    );
    expect(result.current).toMatchObject({isLoading: false, status: null});
    // Even a forced refetch can't be sent while the arguments are unknown.
    act(() => result.current.revalidate({force: true}));
    expect(sent()).toEqual([]);
    rerender(() => ({id: 'a'}));
    await answer(0, {id: 'a'});
    rerender({id: 'b'});
    // The hook must not show the record of 'a' under the arguments of 'b' while 'b' is loading.
    expect(result.current).toMatchObject({data: undefined, isLoading: true});
    rerender({id: 'a'});
    // The answer for 'a' is still cached, so going back shows it at once. The two requests below
    // confirm that no third one was sent.
    expect(result.current).toMatchObject({data: {id: 'a'}, status: 'loaded'});
    expect(sent()).toEqual([{id: 'a'}, {id: 'b'}]);
  });

  test('only rerenders when its own records change', async () => {
    const {getTeam, teams, store, renderWithStore, answer} = setUp();
    // Replaces the whole entity with the object from the payload. The reference in the state
    // changes even if the content is equal, which is what the next pushes rely on.
    teams.addSocket<Team>('pushed', (state, {payload}) => {
      state.entities[payload.id] = payload;
    });
    const useTeams = createUseRequestHook(getTeam, selectTeams);
    const {result, renderCount} = renderWithStore(() => useTeams({id: 'list'}), undefined);
    await answer(0, [{id: 'a'}, {id: 'b'}]);
    const before = {renderCount: renderCount(), data: result.current.data};
    const push = (payload: Team) => act(() => void store.dispatch({type: 'pushed', payload}));
    push({id: 'other'});
    // This record is in the list, but the new object has the same content as the old one. The hook
    // must compare contents, since comparing references would cause a render here.
    push({id: 'a'});
    expect(renderCount()).toBe(before.renderCount);
    push({id: 'a', name: 'Owls'});
    expect(renderCount()).toBe(before.renderCount + 1);
    expect(result.current.data).toEqual([{id: 'a', name: 'Owls'}, {id: 'b'}]);
    // The record that didn't change keeps its identity, so a row that is memoized by its record
    // doesn't have to render again.
    expect(result.current.data?.[1]).toBe(before.data?.[1]);
  });
});

describe('a background request', () => {
  const resumed = {type: 'REALTIME_RESUMED'};
  const pollTick = {type: 'POLL_TICK'};

  // Has both `config` and `response`, as an HTTP error with an answer from the server does. A
  // plain `Error` stands for a lost connection.
  const refusal = Object.assign(new Error('403'), {
    config: {},
    response: {status: 403, data: {errors: [{code: 'fault'}]}},
  });

  // Some of these tests install fake timers. Restoring the real ones here also works when a test
  // fails halfway.
  afterEach(() => jest.useRealTimers());

  test('replaces a first request that failed during a disconnection while the user still waits', async () => {
    const {getTeam, store, renderWithStore, answer} = setUp();
    const useTeam = createUseRequestHook(getTeam, selectTeam);
    const {result} = renderWithStore(() => useTeam({id: 'a'}, {staleTime: 0}), undefined);
    // The connection resumes while the first request is still pending. Its failure is then not
    // shown, because a second request takes over and the user keeps seeing the loading state.
    await act(async () => void store.dispatch(resumed));
    await answer(0, new Error('lost'));
    expect(result.current).toMatchObject({isLoading: true, status: 'loading'});
    await answer(1, {id: 'a'});
    expect(result.current).toMatchObject({data: {id: 'a'}, status: 'loaded'});
  });

  test('follows a disconnection if the hook bypasses the cache, and only shows new data', async () => {
    const {getTeam, store, renderWithStore, answer, sent} = setUp();
    const useTeams = createUseRequestHook(getTeam, selectTeams);
    // This hook has no `staleTime` and accepts the cached answer. It serves as the contrast to the
    // hook below, which bypasses the cache with `staleTime: 0` and so has to catch up after a
    // disconnection.
    const fresh = renderWithStore(() => useTeams({id: 'kept'}), undefined);
    const {result} = renderWithStore(() => useTeams({id: 'empty'}, {staleTime: 0}), undefined);
    await answer(0, []);
    await answer(1, []);
    const {revalidate, ...shown} = result.current;
    await act(async () => void store.dispatch(resumed));
    expect(sent().slice(2)).toEqual([{id: 'empty'}]);
    // The background request is pending now, yet the visible state is the same as before it was
    // sent.
    expect(result.current).toMatchObject(shown);
    expect(fresh.result.current.status).toBe('loaded');

    // A manual refresh reuses the pending background request, but makes its state visible.
    act(() => revalidate({force: true}));
    expect(result.current).toMatchObject({isRevalidating: true, status: 'loading'});
    await answer(2, new Error('down'));
    expect(result.current).toMatchObject({status: 'failed', error: new Error('down')});
    // Two first requests and one background request. The manual refresh added none, although its
    // failure became visible.
    expect(sent()).toHaveLength(3);
  });

  test('is soon retried for an ongoing match, but rarely during a long outage', async () => {
    jest.useFakeTimers();
    const {getTeam, fetchTeam, renderWithStore} = setUp();
    const useTeam = createUseRequestHook(getTeam, selectTeam);
    fetchTeam.mockRejectedValue(new Error('down'));
    renderWithStore(() => useTeam({id: 'match'}, {staleTime: 0, shouldPollFast: true}), undefined);
    // Clears the calls before counting, so the first request isn't part of the result. Time
    // advances in steps of one second inside `act`, which lets responses and state updates settle
    // before the next timer is due.
    const countRequestsIn = async (seconds: number) => {
      fetchTeam.mockClear();
      for (let second = 0; second < seconds; second++)
        await act(() => jest.advanceTimersByTimeAsync(1000));
      return fetchTeam.mock.calls.length;
    };
    // The first request was sent at once. The retries follow after 1, 3, 7, 15, 25 and 35 seconds.
    expect(await countRequestsIn(35)).toBe(6);
    // Brings the outage to 300 seconds in total. In the following hour 30 requests are expected,
    // which is one per 120 seconds on average.
    await countRequestsIn(265);
    expect(await countRequestsIn(3600)).toBe(30);
  });

  test.each([
    ['a network error', new Error('down')],
    ['an error response', refusal],
  ])('hides %s and is retried with growing delays', async (_, failure) => {
    jest.useFakeTimers();
    const {getTeam, store, fetchTeam, renderWithStore, answer} = setUp();
    const useTeam = createUseRequestHook(getTeam, selectTeam);
    const {result} = renderWithStore(() => useTeam({id: 'a'}, {staleTime: 0}), undefined);
    await answer(0, {id: 'a'});
    fetchTeam.mockRejectedValue(failure);
    await act(async () => void store.dispatch(resumed));
    const loaded = {data: {id: 'a'}, isRevalidating: false, status: 'loaded'};
    expect(result.current).toMatchObject(loaded);
    expect(result.current.error).toBeUndefined();

    fetchTeam.mockClear();
    // Makes 720 steps of five seconds, each with a poll tick. Only 21 to 39 requests may result,
    // so a tick must not cut short the delay that grows after failures.
    for (let seconds = 0; seconds < 3600; seconds += 5) {
      await act(async () => void store.dispatch(pollTick));
      await act(() => jest.advanceTimersByTimeAsync(5000));
    }
    expect(fetchTeam.mock.calls.length).toBeGreaterThan(20);
    expect(fetchTeam.mock.calls.length).toBeLessThan(40);
    expect(result.current).toMatchObject(loaded);
    fetchTeam.mockResolvedValue({id: 'a', name: 'Owls'});
    // Two minutes are enough for the next retry to be due. It succeeds and updates the data
    // without any action by the user.
    await act(() => jest.advanceTimersByTimeAsync(120_000));
    expect(result.current.data).toEqual({id: 'a', name: 'Owls'});
  });

  // The flag tells whether the hook goes on after the first response. A 404 ends the retries,
  // whereas 400 and 403 are treated as possibly temporary.
  test.each([
    [400, true],
    [403, true],
    [404, false],
  ])('follows a first response with status %d: %p', async (status, isRetried) => {
    jest.useFakeTimers();
    const {getTeam, fetchTeam, renderWithStore} = setUp();
    const useTeam = createUseRequestHook(getTeam, selectTeam);
    const response = {...refusal.response, status};
    fetchTeam.mockRejectedValue(Object.assign(new Error('no'), {config: {}, response}));
    const {result} = renderWithStore(() => useTeam({id: 'a'}, {staleTime: 0}), undefined);
    for (let minutes = 0; minutes < 60; minutes++) {
      await act(() => jest.advanceTimersByTimeAsync(60_000));
    }
    // No data was loaded before, so this failure is shown, unlike a failed background request that
    // has older data to fall back on.
    expect(result.current.status).toBe('failed');
    // The lower bound applies to the retried statuses only. The upper bound below applies to all
    // three, so that retrying can't turn into a flood.
    expect(fetchTeam.mock.calls.length > 20).toBe(isRetried);
    expect(fetchTeam.mock.calls.length).toBeLessThan(40);
  });

  test('is sent at every poll tick for an ongoing match', async () => {
    const {getTeam, store, renderWithStore, answer, sent} = setUp();
    const useTeam = createUseRequestHook(getTeam, selectTeam);
    renderWithStore(() => useTeam({id: 'match'}, {staleTime: 0, shouldPollFast: true}), undefined);
    renderWithStore(() => useTeam({id: 'page'}, {staleTime: 0}), undefined);
    await answer(0, {id: 'match'});
    await answer(1, {id: 'page'});
    let answeredCount = 2;
    for (let ticks = 0; ticks < 6; ticks++) {
      // The loop below answers what this tick has sent before the next tick comes, so no request
      // is still pending then. The page also receives the record of the match, which doesn't
      // matter because only the sent arguments are counted.
      await act(async () => void store.dispatch(pollTick));
      // One of the six ticks also refetches the page. It is a different tick on each phone.
      while (answeredCount < sent().length) await answer(answeredCount++, {id: 'match'});
    }
    // One first request and six ticks make 7 for the match. The page gets its first request and
    // one slow poll, which makes 2.
    expect(sent().filter(({id}) => id === 'match')).toHaveLength(7);
    expect(sent().filter(({id}) => id === 'page')).toHaveLength(2);
  });

  test('is not sent when a hook starts to poll fast or needs no more polls', async () => {
    const {getTeam, store, renderWithStore, answer, sent} = setUp();
    const useTeam = createUseRequestHook(getTeam, selectTeam);
    // Each phone polls slowly at a different tick, so try all six.
    for (let ticks = 0; ticks < 6; ticks++) {
      // Each round uses a new id, so no round can be served from the cache of an earlier one.
      const {rerender, unmount} = renderWithStore(options => useTeam({id: `${ticks}`}, options), {
        staleTime: 0,
      } as RequestOptions);
      await answer(ticks, {id: `${ticks}`});
      // Changing the options must not send a request by itself, neither when fast polling starts
      // nor when `staleTime` is dropped. The hook is unmounted before the tick, so the tick finds
      // nobody to poll for.
      rerender({staleTime: 0, shouldPollFast: true});
      rerender({});
      unmount();
      await act(async () => void store.dispatch(pollTick));
    }
    // Six rounds with one first request each, and nothing more.
    expect(sent()).toHaveLength(6);
  });
});

describe('a dispatchable request hook', () => {
  test('sends nothing until dispatchRequest is called', async () => {
    const {getTeam, renderWithStore, answer, sent} = setUp();
    const useGetTeam = createUseDispatchableRequestHook(getTeam, selectTeam);
    const {result} = renderWithStore(options => useGetTeam(options), {staleTime: 1000});
    expect(result.current).toMatchObject({isLoading: false, status: 'waiting'});
    const {dispatchRequest} = result.current;
    // With unknown arguments the call returns undefined, sends nothing and leaves the hook
    // waiting.
    act(() => expect(dispatchRequest(throwUnknownArgs)).toBeUndefined());
    expect(result.current.status).toBe('waiting');
    // The return value tells whether the answer was already there: false here, because the request
    // has to be sent first, and true for the same arguments further below, where the cached answer
    // is used.
    act(() => expect(dispatchRequest({id: 'a'})).toBe(false));
    expect(result.current).toMatchObject({isLoading: true, meta: {args: {id: 'a'}}});
    await answer(0, {id: 'a'});
    // A response must not create a new function, because effects may depend on the function.
    expect(result.current.dispatchRequest).toBe(dispatchRequest);
    act(() => expect(dispatchRequest({id: 'a'})).toBe(true));
    expect(result.current).toMatchObject({data: {id: 'a'}, status: 'loaded'});
    expect(sent()).toHaveLength(1);
  });

  test('does not show background requests', async () => {
    const {getTeam, renderWithStore, answer} = setUp();
    const useTeam = createUseDispatchableRequestHook(getTeam, selectTeam);
    const {result} = renderWithStore(() => useTeam(), undefined);
    act(() => void result.current.dispatchRequest({id: 'a'}, {isBackground: true}));
    expect(result.current).toMatchObject({isLoading: false, status: 'waiting'});
    // A failed background request leaves no trace either. The hook still reports `waiting`, as if
    // nothing had been dispatched.
    await answer(0, new Error('down'));
    expect(result.current).toMatchObject({isLoading: false, status: 'waiting'});
  });

  test('settles the promise of every call', async () => {
    const {getTeam, teams, store, renderWithStore, answer, sent} = setUp();
    // A function with a `type` property has the shape that `addCase` expects of an action creator,
    // and it can also be called to create the action.
    const signedOut = Object.assign(() => ({type: 'out'}), {type: 'out'});
    teams.addCase(signedOut, state => {
      // Deletes the records of all requests, including one that is still pending. A promise that
      // waits for such a record must settle nevertheless.
      state.requests = {};
    });
    const useGetTeam = createUseDispatchableRequestHook(getTeam, selectTeam);
    const {result} = renderWithStore(() => useAwaitableDispatch(useGetTeam()), undefined);
    const ask = (args: ArgsOrFunction<Args>) => {
      const promise = result.current.dispatchRequest(args);
      // Avoid an unhandled rejection. The result is checked later.
      promise.catch(() => undefined);
      return promise;
    };
    let calls: Promise<unknown>[] = [];
    await act(async () => {
      // Five calls lead to three requests: 0 for both calls with 'a', 1 for 'b' and 2 for 'c'. The
      // call with unknown arguments sends nothing and rejects.
      calls = [{id: 'a'}, {id: 'a'}, {id: 'b'}, throwUnknownArgs, {id: 'c'}].map(ask);
    });
    const failure = new Error('down');
    // Request 1 is answered before request 0, so a promise must follow its own request and not
    // simply the latest response.
    await answer(1, failure);
    await answer(0, {id: 'a'});
    // Request 2 for 'c' is still pending when its record disappears.
    await act(async () => void store.dispatch(signedOut()));
    await answer(2, undefined);
    const fresh = {id: 'd'};
    await act(async () => {
      calls.push(ask(fresh));
    });
    await answer(3, fresh);
    await act(async () => {
      // The second call with the same arguments is answered from the cache, so its promise must
      // resolve without a new response.
      calls.push(ask(fresh));
    });
    // The results are in the order of the calls. For 'c' it only matters that the promise settles,
    // so either outcome is accepted. If one promise stayed pending, this line would never finish.
    expect(await Promise.allSettled(calls)).toEqual([
      {status: 'fulfilled', value: {id: 'a'}},
      {status: 'fulfilled', value: {id: 'a'}},
      {status: 'rejected', reason: failure},
      {status: 'rejected', reason: new Error('The user is unknown')},
      expect.anything(),
      {status: 'fulfilled', value: fresh},
      {status: 'fulfilled', value: fresh},
    ]);
    expect(sent()).toHaveLength(4);
  });

  test.each([
    [{errors: [{message: 'Too late'}]}, 'Too late'],
    ['text', 'Bad Request'],
  ])('finds the error message in %j', (data, text) => {
    const response = {data, statusText: 'Bad Request'};
    const error = Object.assign(new Error('400'), {config: {}, response});
    // The message in the response body comes first. If the body has no list of errors, as with
    // 'text', the status text is used. An error without a response gives undefined.
    expect(getDispatchableHookError(error)).toBe(text);
    expect(getDispatchableHookError(new Error('400'))).toBeUndefined();
  });
});

describe('a load-more hook', () => {
  const pagination = {pageSize: 2};
  const page = (...ids: string[]) => ids.map(id => ({id}));
  const offsets = (sent: Args[]) => sent.map(args => args.offset);

  test('appends pages until the last one, and retries a failed page', async () => {
    const {getTeam, renderWithStore, answer, sent} = setUp();
    // Each page contains new objects, as in the results of a search.
    const useTeams = createUseLoadMoreRequestHook(getTeam, (slice, record) =>
      selectTeams(slice, record)?.map(team => ({...team})),
    );
    const {result} = renderWithStore(
      () => useTeams({id: 'x'}, {pagination, staleTime: 0}),
      undefined,
    );
    const more = () => act(() => result.current.loadMore());
    // This call comes while the first page is loading and must be ignored. Otherwise the sent
    // offsets below would contain another entry.
    more();
    expect(result.current).toMatchObject({data: undefined, isLoading: true, hasMoreResults: true});
    await answer(0, page('a', 'b'));
    more();
    expect(result.current).toMatchObject({data: page('a', 'b'), isLoading: true});
    const failure = new Error('down');
    await answer(1, failure);
    expect(result.current).toMatchObject({data: page('a', 'b'), status: 'failed', error: failure});
    // Loading more after a failure repeats the failed page at offset 2 and doesn't skip to offset
    // 4.
    more();
    // One row is fewer than the page size of 2, so this page is taken as the last one and the next
    // call sends nothing.
    await answer(2, page('c'));
    more();
    expect(result.current).toMatchObject({data: page('a', 'b', 'c'), hasMoreResults: false});
    expect(sent()).toEqual([0, 2, 2].map(offset => ({id: 'x', offset, limit: 2})));

    // Refetches both loaded pages, at offsets 0 and 2, while the old rows stay visible.
    act(() => result.current.revalidate({force: true}));
    expect(offsets(sent())).toEqual([0, 2, 2, 0, 2]);
    expect(result.current).toMatchObject({data: page('a', 'b', 'c'), hasMoreResults: false});
    expect(result.current.isRevalidating()).toBe(true);
    // A new row at the top has moved 'a' to the second place, and the second response contains 'a'
    // again. The hook must show it once: 'new', 'a', 'b'.
    await answer(3, page('new', 'a'));
    await answer(4, page('a', 'b'));
    expect(result.current.data).toEqual(page('new', 'a', 'b'));
  });

  test('remembers the end of the list during and after a background refetch', async () => {
    // The selector reports the end although the page is full with two rows. The hook therefore
    // can't work out the end from the page length and has to remember what the selector said.
    const {getTeam, renderWithStore, answer, sent} = setUp({hasMoreSelector: () => false});
    const useTeams = createUseLoadMoreRequestHook(getTeam, selectTeams);
    const {result} = renderWithStore(() => useTeams({id: 'x'}, {pagination}), undefined);
    await answer(0, page('a', 'b'));
    const end = {hasMoreResults: false, isLoading: false};
    act(() => result.current.revalidate({force: true, isBackground: true}));
    expect(result.current).toMatchObject(end);
    await answer(1, new Error('down'));
    expect(result.current).toMatchObject(end);
    act(() => result.current.loadMore());
    // The first request and the background refetch. Loading more at the end of the list sends
    // nothing, even after the refetch has failed.
    expect(sent()).toHaveLength(2);
  });

  test('uses a cached first page, and never mixes two lists', async () => {
    const {getTeam, renderWithStore, answer, sent} = setUp({
      // Marks the page at offset 2 as the last one, so the list for 'x' ends after four rows.
      hasMoreSelector: ({offset}) => offset !== 2,
    });
    const useTeams = createUseLoadMoreRequestHook(getTeam, selectTeams);
    // The options are created once, so that rerenders with the same arguments pass the same
    // objects.
    const options = {pagination};
    const {result, rerender} = renderWithStore(
      (args: ArgsOrFunction<{id: string}>) => useTeams(args, options),
      throwUnknownArgs as ArgsOrFunction<{id: string}>,
    );
    expect(result.current).toMatchObject({data: undefined, isLoading: false, status: null});
    const args = {id: 'x'};
    rerender(args);
    await answer(0, page('a', 'b'));
    act(() => result.current.loadMore());
    await answer(1, page('c', 'd'));
    const {data, hasMoreResults, revalidate} = result.current;
    expect(hasMoreResults).toBe(false);
    // A rerender with the same arguments must not compute the request ID of every page again.
    const getRequestId = jest.spyOn(getTeam, 'getRequestIdAndPagination');
    rerender(args);
    expect(getRequestId).not.toHaveBeenCalled();
    expect(result.current.revalidate).toBe(revalidate);
    // A rerender of the parent must not rerender a long list, so `data` must stay the same array.
    rerender({id: 'x'});
    expect(result.current.data).toBe(data);
    // Going back to the first page uses the cached response. There are still two requests
    // afterwards, and more results are available again.
    act(() => result.current.reset());
    expect(result.current).toMatchObject({data: page('a', 'b'), isLoading: false});
    expect(result.current.hasMoreResults).toBe(true);
    expect(sent()).toHaveLength(2);

    // The second page of 'x' is shown again just before the arguments change. Its rows must not
    // appear in the list for 'y'.
    act(() => result.current.loadMore());
    rerender({id: 'y'});
    expect(result.current).toMatchObject({data: undefined, isLoading: true});
    await answer(2, page('e'));
    // A short page isn't the last one if the service reports that more pages follow.
    expect(result.current).toMatchObject({data: page('e'), hasMoreResults: true});
    expect(offsets(sent())).toEqual([0, 2, 0]);
    rerender({id: 'x'});
    // Returning to 'x' starts with its first page again, although a second page had been loaded.
    expect(result.current.data).toEqual(page('a', 'b'));
  });

  test('refetches all pages after an idle time, not only the last one', async () => {
    const {getTeam, renderWithStore, answer, sent} = setUp();
    const useTeams = createUseLoadMoreRequestHook(getTeam, selectTeams);
    const {result, rerender} = renderWithStore(
      (args: ArgsOrFunction<{id: string}>) => useTeams(args, {pagination, staleTime: 0}),
      {id: 'x'} as ArgsOrFunction<{id: string}>,
    );
    await answer(0, page('a', 'b'));
    act(() => result.current.loadMore());
    await answer(1, page('c', 'd'));
    // The arguments become unknown and then known again, which makes the hook start anew. With
    // `staleTime: 0` it may not trust either of the two cached pages.
    rerender(throwUnknownArgs as ArgsOrFunction<{id: string}>);
    expect(sent()).toHaveLength(2);
    rerender({id: 'x'});
    // The offsets are sorted because the order of the two requests doesn't matter.
    expect(offsets(sent().slice(2)).sort()).toEqual([0, 2]);
  });
});

describe('a list with rows from other sources', () => {
  const pagination = {pageSize: 2};
  // Gives each page its own ids, for example '2' and '3' for page 1, so a repeated page is
  // recognized by its ids.
  const page = (n: number) => [{id: `${2 * n}`}, {id: `${2 * n + 1}`}];

  test('loads pages until one contains new rows, and stops at a failed page', async () => {
    const {getTeam, renderWithStore, answer, sent} = setUp();
    const useTeams = createUseLoadMoreRequestHook(getTeam, selectTeams);
    const {result} = renderWithStore(() => useTeams({}, {pagination}), undefined);
    await answer(0, page(0));
    // A single call can lead to several requests. After the answer for offset 2, the request for
    // offset 4 follows without another call.
    act(() => result.current.loadMore(6));
    await answer(1, page(1));
    await waitFor(() => expect(sent()).toHaveLength(3));
    // A failure ends the automatic loading. The next call begins with the failed offset 4 again.
    await answer(2, new Error('down'));
    expect(result.current).toMatchObject({status: 'failed', isLoading: false});
    act(() => result.current.loadMore(6));
    // This response ignores the offset. The hook must not request further pages forever.
    await answer(3, page(0));
    await waitFor(() => expect(sent()).toHaveLength(5));
    await answer(4, page(0));
    // Waits a little in real time, so that an unwanted further request would have been sent before
    // the offsets are checked.
    await act(() => new Promise(resolve => setTimeout(resolve, 20)));
    expect(sent().map(({offset}) => offset)).toEqual([0, 2, 4, 4, 6]);
    // Stopping isn't the same as reaching the end: `hasMoreResults` stays true, so the user can
    // still ask for more.
    expect(result.current).toMatchObject({isLoading: false, hasMoreResults: true});
  });

  test('stops loading when a service keeps returning the same page', async () => {
    const {getTeam, renderWithStore, fetchTeam} = setUp();
    const useTeams = createUseLoadMoreRequestHook(getTeam, selectTeams);
    // Every response ignores the offset and contains the first page.
    fetchTeam.mockResolvedValue(page(0));
    renderWithStore(() => useLoadAllPages(useTeams({}, {pagination})), undefined);
    // The 40 turns leave room for more requests than the 21 expected below, so the loop itself
    // isn't what limits them.
    for (let turn = 0; turn < 40; turn++)
      await act(() => new Promise(resolve => setTimeout(resolve)));
    // The first page and 20 repetitions without new rows.
    expect(fetchTeam).toHaveBeenCalledTimes(21);
  });

  test('loads hundreds of cached pages without a React error', async () => {
    // React reports problems such as too many nested updates through `console.error`. Because the
    // pages are cached, they can follow one another without waiting for a response, which makes
    // such updates likely.
    const complaint = jest.spyOn(console, 'error');
    const {getTeam, renderWithStore, store, sent} = setUp();
    const useTeams = createUseLoadMoreRequestHook(getTeam, selectTeams);
    for (let n = 0; n <= 120; n++) {
      // These arguments must equal the ones that the hook builds for each page. Otherwise the
      // request IDs would differ, and the hook would fetch the pages instead of finding them.
      const args = {offset: 2 * n, limit: 2};
      const {requestId} = getTeam.getRequestIdAndPagination(args);
      store.dispatch(getTeam.request(requestId, args, args));
      // Pages 0 to 119 have two rows each, which makes 240. Page 120 is empty and marks the end of
      // the list.
      store.dispatch(getTeam.success(requestId, n < 120 ? page(n) : [], args, args));
    }
    const {result} = renderWithStore(() => {
      const teams = useTeams({}, {pagination});
      useLoadAllPages(teams);
      return teams;
    }, undefined);
    await waitFor(() => expect(result.current.hasMoreResults).toBe(false), {timeout: 10_000});
    expect(result.current.data).toHaveLength(240);
    expect(complaint).not.toHaveBeenCalled();
    expect(sent()).toEqual([]);
  });
});

test('a paginated hook returns one page at a time', async () => {
  const {getTeam, renderWithStore, answer, sent} = setUp({totalCountSelector: () => 9});
  const useTeams = createUsePaginatedRequestHook(getTeam, selectTeams);
  const {result, rerender} = renderWithStore(
    (args: ArgsOrFunction<Args>) => useTeams(args, {pagination: {pageSize: 3, initialPage: 2}}),
    throwUnknownArgs as ArgsOrFunction<Args>,
  );
  // Page numbers start at 0, so page 2 with a page size of 3 begins at offset 6.
  expect(result.current).toMatchObject({isLoading: false, status: null, pageNumber: 2});
  rerender({});
  await answer(0, [{id: 'a'}]);
  expect(result.current).toMatchObject({page: [{id: 'a'}], totalCount: 9});
  // Without a number, `loadPage` goes to page 0. It isn't cached yet, so no rows are shown instead
  // of those of page 2.
  act(() => result.current.loadPage());
  expect(result.current).toMatchObject({page: undefined, pageNumber: 0, isLoading: true});
  // Page 2 is still cached and appears at once. Only the offsets 6 and 0 were sent.
  act(() => result.current.loadPage(2));
  expect(result.current).toMatchObject({page: [{id: 'a'}], isLoading: false, status: 'loaded'});
  expect(sent()).toEqual([6, 0].map(offset => ({offset, limit: 3})));
  expect(() => result.current.loadPage(-1)).toThrow('Page number cannot be negative');
  expect(() => result.current.setPageSize(-1)).toThrow('Page size cannot be negative');
});

test('socket hooks share a subscription until the last one unmounts', () => {
  const {renderWithStore, actions} = setUp();
  // Puts the id from the arguments into `type` and the subscriber's fields next to it. The
  // recorded actions thus show which match was meant and who subscribed or unsubscribed.
  const matchUpdated = Object.assign(
    ({id}: Args, subscriber: {id: string; subscribe: boolean}) => ({type: `${id}`, ...subscriber}),
    {dataActionType: 'match/updated/data'},
  );
  const useMatchUpdated = createUseSocketActionHook(matchUpdated);
  const mount = (args: ArgsOrFunction<Args>, subscriber?: string) =>
    renderWithStore(
      (props: {args: ArgsOrFunction<Args>}) => useMatchUpdated(props.args, subscriber),
      {args},
    );

  // Unknown arguments lead to no subscription, so unmounting has nothing to cancel. The list of
  // actions below starts with 'first'.
  mount(throwUnknownArgs).unmount();
  const first = mount({id: 'm1'}, 'first');
  // The function returns a new object with equal content, so the hooks must share by content and
  // not by reference.
  const second = mount(() => ({id: 'm1'}), 'second');
  // The second hook still needs 'm1', so this unmount must not end the subscription.
  first.unmount();
  expect(actions).toEqual([{type: 'm1', id: 'first', subscribe: true}]);
  second.rerender({args: {id: 'm2'}});
  second.rerender({args: throwUnknownArgs});
  // The subscription to 'm1' is cancelled with the id 'first', under which it was opened, although
  // that hook is gone and 'second' was the last user. Unknown arguments then end 'm2' just as an
  // unmount would.
  expect(actions.slice(1)).toEqual([
    {type: 'm1', id: 'first', subscribe: false},
    {type: 'm2', id: 'second', subscribe: true},
    {type: 'm2', id: 'second', subscribe: false},
  ]);
});
