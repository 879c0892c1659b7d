/*
 * Exercises the request layer from argument hashing through thunks, domain reducers and selectors
 * to mutations. The thunk tests get a store from `createTeamStore` and settle each fetch by hand
 * through `pendingResponses`, whose index follows the order in which fetches began, so state can
 * be checked while a request is still open. The reducer tests call a domain directly with built
 * actions, and the selector tests mainly use hand-made slices. All tests share the fake clock
 * `now`, which is moved but not reset, so expectations must be relative to its current value.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {configureStore} from '@reduxjs/toolkit';
import {realtimeResumed} from '#/core/device/resumeCount';
import {endSession} from '#/core/store/session';
import {createTeamStore, type Team} from '../../../tests/teamStore';
import {createDomain, createEntitiesState, createSingletonState} from './createDomain';
import {createMutation, createRequest, defaultStaleTime} from './createRequest';
import {hashRequestArgs} from './requestArgs';
import {
  createSelectEntitiesMapByRequest,
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
  createSelectRequestByArgs,
  createSelectSingletonEntitiesDataByRequest,
  createSelectSingletonEntity,
  createSelectSingletonEntityDataByRequest,
  selectAnyDomainByName,
  selectDomainByName,
  selectSingletonDomainByName,
} from './selectors';
import type {DomainState, RequestRecord, RequestResult} from './types';

let now = 1_000_000;
// The mock reads `now` at call time, so a test changes the clock by assigning to the variable.
// `restoreAllMocks` also removes the `console.warn` spies that single tests install.
beforeEach(() => jest.spyOn(Date, 'now').mockImplementation(() => now));
afterEach(() => jest.restoreAllMocks());

// Keys sort by character code, hence `B` before `a`, and index `10` between `1` and `2` in a
// top-level array. Nested arrays keep their order instead. A date gives its time only as a field
// value: at the top level it is hashed as an object without own keys, which yields an empty
// string, just as `{}`, `0` and `undefined` do.
test.each([
  [{userId: 'u1', limit: 10, offset: 0}, 'limit|10/offset|0/userId|u1'],
  [
    {championshipId: 'c1', filter: {status: ['ongoing', 'past'], game: 'g'}},
    'championshipId|c1/filter|(game|g/status|(ongoing/past))',
  ],
  [{b: 1, a: 2, B: 3}, 'B|3/a|2/b|1'],
  [{at: new Date(5), gone: undefined, none: null}, 'at|5/gone|undefined/none|null'],
  [Array.from({length: 11}, (_, i) => i), '0|0/1|1/10|10/2|2/3|3/4|4/5|5/6|6/7|7/8|8/9|9'],
  ['abc', 'abc'],
  [true, 'true'],
  [new Date(5), ''],
  [{}, ''],
  [0, ''],
  [undefined, ''],
])('hashes the arguments %j as "%s"', (args, hash) => {
  expect(hashRequestArgs(args)).toBe(hash);
});

describe('a request', () => {
  test('is shared while pending, and sent again when its result is stale or it is forced', async () => {
    const {pendingResponses, fetchTeam, requestTeam, getSlice} = createTeamStore();
    const first = requestTeam({id: 'a'});
    // This await ends although the response is still open: a forced call that finds a pending
    // request neither sends another nor waits for the first.
    await requestTeam({id: 'a'}, {force: true});
    expect(getSlice().requests['getTeam/id|a']?.status).toBe('loading');
    pendingResponses[0]?.resolve({id: 'a', name: 'Owls'});
    await first;
    const {entities, requests} = getSlice();
    expect({entities, requests}).toEqual({
      entities: {a: {id: 'a', name: 'Owls'}},
      requests: {
        'getTeam/id|a': {status: 'loaded', lastRequested: now, error: null, result: 'a'},
      },
    });
    expect(fetchTeam).toHaveBeenCalledTimes(1);

    // Tests both sides of the limit: at an age of `defaultStaleTime - 1` the result is still used,
    // and at exactly `defaultStaleTime` it is stale.
    now += defaultStaleTime - 1;
    await requestTeam({id: 'a'});
    expect(fetchTeam).toHaveBeenCalledTimes(1);
    now += 1;
    void requestTeam({id: 'a'});
    expect(fetchTeam).toHaveBeenCalledTimes(2);
    pendingResponses[1]?.reject('plain text');
    // `setImmediate` fires after the queued promise callbacks have run, so the outcome of the
    // rejected fetch is in the store before the next check.
    await new Promise(setImmediate);
    // A rejection value that isn't an `Error` is stored as it is, and the earlier `result`
    // survives, so the old entity can still be found after a failed refetch.
    expect(getSlice().requests['getTeam/id|a']).toMatchObject({
      status: 'failed',
      error: 'plain text',
      result: 'a',
    });

    // A failed request is never cached. Its error stays in the record until the next error.
    void requestTeam({id: 'a'});
    pendingResponses[2]?.resolve({id: 'a', name: 'Owls'});
    await new Promise(setImmediate);
    expect(getSlice().requests['getTeam/id|a']).toMatchObject({
      status: 'loaded',
      error: 'plain text',
    });
    // The clock hasn't moved since the last success, so only `force` can explain the fourth fetch.
    void requestTeam({id: 'a'}, {force: true});
    expect(fetchTeam).toHaveBeenCalledTimes(4);
  });

  test('that is forced after a disconnection is sent once the older request has ended', async () => {
    const {pendingResponses, fetchTeam, requestTeam, getSlice, store} = createTeamStore();
    void requestTeam({id: 'a'});
    store.dispatch(realtimeResumed());
    // After `realtimeResumed`, a forced call no longer settles for the pending request, which may
    // predate missed changes. Both calls wait for it to end and then share one new fetch, so two
    // fetches are expected in total, not three.
    const forced = [requestTeam({id: 'a'}, {force: true}), requestTeam({id: 'a'}, {force: true})];
    // Without `force`, the pending request is still good enough: this call ends at once and sends
    // nothing.
    await requestTeam({id: 'a'});
    expect(fetchTeam).toHaveBeenCalledTimes(1);
    pendingResponses[0]?.resolve({id: 'a', name: 'Owls'});
    await new Promise(setImmediate);
    expect(fetchTeam).toHaveBeenCalledTimes(2);
    pendingResponses[1]?.resolve({id: 'a', name: 'Eagles'});
    await Promise.all(forced);
    expect(getSlice().entities.a?.name).toBe('Eagles');
    expect(fetchTeam).toHaveBeenCalledTimes(2);
  });

  test('with forceNew does not reuse an older pending request, but is shared by all callers', async () => {
    const {pendingResponses, fetchTeam, requestTeam, getSlice} = createTeamStore();
    // The second request can reuse the first response, because nothing can have changed yet.
    void requestTeam({id: 'a'}, {forceNew: true});
    void requestTeam({id: 'a'}, {forceNew: true});
    // Letting one microtask pass is enough to end the sharing. The two calls above ran in the same
    // synchronous stretch, while those below count as later and need a newer response.
    await Promise.resolve();
    const asked = [
      requestTeam({id: 'a'}, {forceNew: true}),
      requestTeam({id: 'a'}, {forceNew: true}),
    ];
    expect(fetchTeam).toHaveBeenCalledTimes(1);
    // The waiting request must start even if the older one fails, so the first response is
    // rejected here rather than resolved.
    pendingResponses[0]?.reject('late');
    await new Promise(setImmediate);
    expect(fetchTeam).toHaveBeenCalledTimes(2);
    pendingResponses[1]?.resolve({id: 'a', name: 'Eagles'});
    await Promise.all(asked);
    expect(getSlice().entities.a?.name).toBe('Eagles');
    expect(fetchTeam).toHaveBeenCalledTimes(2);
    void requestTeam({id: 'a'}, {forceNew: true});
    expect(fetchTeam).toHaveBeenCalledTimes(3);
  });

  test("is sent again after the phone's clock was set back", async () => {
    const {pendingResponses, fetchTeam, requestTeam} = createTeamStore();
    const first = requestTeam();
    pendingResponses[0]?.resolve([]);
    await first;
    // The stored start time now lies an hour in the future and the age is -3,600,000 ms. A bare
    // check for an age below the stale time would treat that result as fresh until the clock
    // caught up.
    now -= 3_600_000;
    void requestTeam();
    expect(fetchTeam).toHaveBeenCalledTimes(2);
  });

  test('for a page stores the total count', async () => {
    // Two rows give a `totalCount` of 4. The `hasMoreSelector` returns a string instead of a
    // boolean, and the exact comparison of the actions below shows that no `hasMore` is passed on.
    const {pendingResponses, actions, requestTeam, getSlice} = createTeamStore({
      totalCountSelector: result => (result as Team[]).length * 2,
      hasMoreSelector: () => 'unknown',
    });
    const page = {limit: 10, offset: 0};
    const id = 'getTeam/limit|10/offset|0';
    void requestTeam(page, {staleTime: 0});
    pendingResponses[0]?.resolve([{id: 'a'}, {id: 'b'}]);
    await new Promise(setImmediate);
    expect(getSlice().requests[id]).toMatchObject({
      result: ['a', 'b'],
      pagination: {...page, totalCount: 4},
    });
    expect(actions.map(({type, payload, meta}) => ({type, payload, meta}))).toEqual([
      {type: 'teams/getTeam/pending', meta: {request: {id, args: page, pagination: page}}},
      {
        type: 'teams/getTeam/succeeded',
        payload: [{id: 'a'}, {id: 'b'}],
        meta: {request: {id, args: page, pagination: {...page, totalCount: 4}}},
      },
    ]);
    // With a stale time of 0, even a result of age 0 is refetched. The new pending action replaces
    // the stored pagination, so `totalCount` is gone until the next response.
    void requestTeam(page, {staleTime: 0});
    expect(getSlice().requests[id]?.pagination).toEqual(page);
    // An offset without a limit doesn't count as a page, so no pagination is stored even though a
    // total count selector exists. Its response has index 2 because the request above took index 1
    // and stays open.
    void requestTeam({offset: 0});
    pendingResponses[2]?.resolve([]);
    await new Promise(setImmediate);
    expect(getSlice().requests['getTeam/offset|0']).toMatchObject({status: 'loaded', result: []});
    expect(getSlice().requests['getTeam/offset|0']).not.toHaveProperty('pagination');
  });

  test('changes nothing after the user has signed out', async () => {
    const {pendingResponses, actions, requestTeam} = createTeamStore();
    const sent = [requestTeam('a'), requestTeam('b')];
    // Both requests are still open when the session ends. Neither the late success nor the late
    // failure may dispatch an action, yet both promises must resolve so that callers don't hang.
    endSession();
    pendingResponses[0]?.resolve({id: 'a'});
    pendingResponses[1]?.reject(new Error('late'));
    await Promise.all(sent);
    expect(actions.map(action => action.type)).toEqual([
      'teams/getTeam/pending',
      'teams/getTeam/pending',
    ]);
  });

  test('fails if a reducer throws, and rejects without a domain', async () => {
    const {pendingResponses, teams, getTeam, store, requestTeam, getSlice} = createTeamStore();
    // The case is added after the store was created and still takes effect. Its exception must
    // turn the request into a failed one, not leave it loading or reject the promise.
    teams.addCase(getTeam.success, () => {
      throw new Error('bad answer');
    });
    const sent = requestTeam();
    pendingResponses[0]?.resolve({id: 'a'});
    await sent;
    expect(getSlice().requests.getTeam?.status).toBe('failed');
    expect(getSlice().requests.getTeam?.error).toEqual(new Error('bad answer'));

    // Without a slice there is no record that could hold the failure, so here the promise itself
    // rejects.
    const lost = createRequest('nowhere', 'get', async () => 1);
    await expect(store.dispatch(lost())).rejects.toThrow('nowhere is not a domain');
  });
});

describe('a domain', () => {
  const {getTeam, teams} = createTeamStore();
  // Runs while Jest collects the tests, before `beforeEach` installs the fake clock, so the checks
  // below don't look at `lastRequested`. The state holds a pending request `r`, and each test can
  // start from it because the reducer returns a new state.
  const start = teams(undefined, getTeam.request('r', undefined) as UnknownAction);
  const answer = (state: DomainState, payload: unknown) =>
    teams(state as typeof start, getTeam.success('r', payload, undefined) as UnknownAction);

  // An empty `id` falls through to `guid`, and numeric ids are rejected. Unusable rows disappear
  // from both `entities` and `result`, without a warning in these cases.
  test.each([
    ['an entity', {id: 'a'}, {a: {id: 'a'}}, 'a'],
    ['an entity with another id field', {id: '', guid: 'g'}, {g: {id: '', guid: 'g'}}, 'g'],
    ['no entity with a numeric id', {id: 1}, {}, null],
    ['a list', [{_id: 'b'}, {id: 2}], {b: {_id: 'b'}}, ['b']],
    ['a list without its invalid rows', [null, {id: 'a'}, {name: 'b'}], {a: {id: 'a'}}, ['a']],
    ['an empty list', [], {}, []],
    ['no entity for an empty response', undefined, {}, null],
  ])('stores %s', (_, payload, entities, result) => {
    const warn = jest.spyOn(console, 'warn').mockImplementation();
    const next = answer(start, payload);
    expect(next.entities).toEqual(entities);
    expect(next.requests.r).toMatchObject({status: 'loaded', result});
    expect(warn).not.toHaveBeenCalled();
  });

  test('ignores entities without an id and logs a warning', () => {
    const warn = jest.spyOn(console, 'warn').mockImplementation();
    expect(answer(start, [{name: 'b'}]).entities).toEqual({});
    expect(warn).toHaveBeenCalledWith(
      "None of 'id', 'guid', '_id' properties are found in 'teams/getTeam/succeeded' payload. The payload will be ignored",
      [{name: 'b'}],
    );
  });

  // `toBe` compares identity: an equal entity must stay the same object, so that components
  // selecting it don't render again. In the last check the first `b` differs from the stored one
  // and the second equals it, so skipping whatever equals the stored entity would wrongly keep the
  // first.
  test('keeps unchanged entities, and its state after unknown actions', () => {
    const held = answer(start, [{id: 'a', tags: ['x']}, {id: 'b'}]);
    const next = answer(held, [
      {id: 'a', tags: ['x']},
      {id: 'b', name: 'new'},
    ]);
    expect(next.entities.a).toBe(held.entities.a);
    expect(next.entities.b).toEqual({id: 'b', name: 'new'});
    expect(answer(next, [{id: 'a', tags: ['x']}]).entities).toBe(next.entities);
    expect(teams(next, {type: 'other'})).toBe(next);
    // If a response contains an entity twice, the last version must be stored.
    expect(answer(next, [{id: 'b'}, {id: 'b', name: 'new'}]).entities.b?.name).toBe('new');
  });

  test('runs all case reducers of an action in order', () => {
    const renamed = Object.assign(() => ({type: 'renamed'}), {type: 'renamed'});
    const domain = createDomain('teams', createSingletonState('')).addCase(renamed, state => {
      state.entity += 'a';
    });
    // Listens to the same action type as the case above. It must run after that case instead of
    // replacing it, which gives `ab`.
    domain.addSocket('renamed', state => {
      state.entity += 'b';
    });
    expect(domain(undefined, renamed()).entity).toBe('ab');
  });

  test('throws if a request is missing or belongs to another domain', () => {
    const domain = createDomain('hubs', createEntitiesState());
    expect(() => domain.addRequest(getTeam)).toThrow('Domain mismatch (teams)');
    // An import can still be undefined while modules load in a circle, so the error points to that
    // cause.
    expect(() => domain.addRequest(undefined as never)).toThrow(
      /^Failed to add request to domain hubs\.\nOne of possible reasons is a circular dependency/,
    );
  });

  test('can ignore responses, and store only the message of an error', () => {
    // With `success: false` the request still becomes loaded, but its payload reaches neither
    // `entity` nor `result`. The failure is stored as the string `no`, not as an `Error` object.
    const domain = createDomain('teams', createSingletonState<unknown>(null), {
      disableDefaultFailureHandler: true,
    }).addRequest(getTeam, {success: false});
    const args = undefined;
    const loaded = domain(undefined, getTeam.success('r', {id: 'a'}, args) as UnknownAction);
    expect(loaded).toMatchObject({entity: null, requests: {r: {status: 'loaded', result: null}}});
    const failed = domain(loaded, getTeam.failure('r', new Error('no'), args) as UnknownAction);
    expect(failed.requests.r).toMatchObject({status: 'failed', error: 'no'});
  });
});

describe('selectors', () => {
  const entities = {a: {id: 'a'}, b: {id: 'b'}};
  const slice = {...createEntitiesState(), entities};
  const singleton = createSingletonState({byId: entities, count: 0});
  const of = (result: RequestResult): RequestRecord => ({
    status: 'loaded',
    lastRequested: 0,
    error: null,
    result,
  });
  const one = createSelectEntityByRequest();
  const list = createSelectEntityListByRequest();
  const map = createSelectEntitiesMapByRequest();
  const field = createSelectSingletonEntityDataByRequest();
  const values = createSelectSingletonEntitiesDataByRequest();

  // An empty list or map means that the request returned nothing usable, while `undefined` means
  // that there is no matching result. Lists follow the order of the ids and drop missing entities.
  // In maps, a single id becomes a list of one, and keys whose lists end up empty are left out.
  test.each([
    [one, slice, 'a', entities.a],
    [one, slice, 'gone', undefined],
    [one, slice, ['a'], undefined],
    [list, slice, ['b', 'gone', 'a'], [entities.b, entities.a]],
    [list, slice, ['gone'], []],
    [list, slice, null, undefined],
    [map, slice, {x: 'b', y: ['a', 'gone'], z: ['gone']}, {x: [entities.b], y: [entities.a]}],
    [map, slice, {x: 'gone'}, {}],
    [map, slice, null, undefined],
    [field, singleton, 'byId', entities],
    [field, singleton, null, undefined],
    [values, singleton, 'byId', [entities.a, entities.b]],
    [values, singleton, 'gone', undefined],
  ])('find the data of a request, case %#', (select, state, result, data) => {
    expect(select(state, of(result))).toEqual(data);
    expect(select(state, undefined)).toBeUndefined();
  });

  test('find a domain by its name and type, and a request by its arguments', () => {
    const state = {teams: slice, time: singleton, none: null};
    expect(selectAnyDomainByName(state, 'time')).toBe(singleton);
    expect(selectAnyDomainByName(state, 'none')).toBeUndefined();
    expect(selectDomainByName(state, 'time')).toBeUndefined();
    expect(selectDomainByName(state, 'teams')).toBe(slice);
    expect(selectSingletonDomainByName(state, 'time')).toBe(singleton);
    const entity = createSelectSingletonEntity();
    expect(entity(singleton)).toBe(singleton.entity);
    // Falsy entities such as 0 count as not loaded, whereas a slice of the wrong kind throws.
    expect(entity(createSingletonState(0))).toBeUndefined();
    expect(() => entity(slice)).toThrow('Domain type mismatch. Expected singleton domain');

    const {getTeam, requestTeam, store, getSlice: teams} = createTeamStore();
    // The record can be selected without awaiting, because the pending action is dispatched
    // synchronously.
    void requestTeam({id: 'a'});
    const selectRequest = createSelectRequestByArgs(getTeam);
    expect(selectRequest(store.getState(), {id: 'a'})).toBe(teams().requests['getTeam/id|a']);
    expect(selectRequest({}, {id: 'a'})).toBeUndefined();
  });
});

test('a mutation is always sent except after a double tap, and its secrets are not stored', async () => {
  const sent: string[] = [];
  const rename = createMutation(
    'teams',
    'rename',
    async ({name, password}: {name: string; password: string}) => void sent.push(name + password),
    {secretArgs: ['password']},
  );
  const teams = createDomain('teams', createEntitiesState()).addRequest(rename);
  const store = configureStore({reducer: {teams}});
  // The stale time must have no effect on a mutation: the second `a` below is sent although the
  // clock stands still.
  const send = (name: string, password = '') =>
    store.dispatch(rename({name, password}, {staleTime: 1000}));

  await send('a');
  await send('a');
  // Only a repeat of the call directly before it is dropped while that one is pending. The second
  // `b` is skipped, the third is sent because `c` came in between, and the last is sent because
  // its password differs, so secret arguments still count in the comparison.
  await Promise.all([send('b'), send('b'), send('c'), send('b'), send('b', '!')]);
  expect(sent).toEqual(['a', 'a', 'b', 'c', 'b', 'b!']);
  // The exclamation mark occurs only in the password, so searching the whole serialized state is
  // enough to show that the secret wasn't stored.
  expect(JSON.stringify(store.getState())).not.toContain('!');
});
