/*
 * Tests the case reducers by passing hand-made actions to a small domain, so no thunk is
 * dispatched and no store is needed. Each request is registered with a different reducer, and the
 * tests check both the stored entities and the request's record. Reducers return new state instead
 * of changing the old one, so tests can share `held` as a starting point.
 */
import {AxiosError, type AxiosResponse} from 'axios';
import {
  mergeEntity,
  setUploadedImage,
  storeErrorCode,
  storeList,
  storeOne,
  type UploadResponse,
} from './caseReducers';
import {trackChange} from './changeTracking';
import {createDomain, createEntitiesState} from './createDomain';
import {createMutation, createRequest} from './createRequest';

interface Hub {
  guid: string;
  name?: string;
  avatar?: string;
  roles?: string[];
}

const never = () => new Promise<never>(() => {});
const getHub = createRequest<{id: string}, Hub>('hubs', 'getHub', never);
const getHubs = createRequest<void, {items: Hub[]}>('hubs', 'getHubs', never);
const search = createRequest<{game: string}, {results: Hub[]}>('hubs', 'search', never);
const setAvatar = createMutation<{id: string}, UploadResponse>('hubs', 'setAvatar', never);

const hubs = createDomain('hubs', createEntitiesState<Hub>())
  .addRequest(getHub, {success: storeOne('guid'), failure: storeErrorCode})
  .addRequest(getHubs, {success: storeList('guid', mergeEntity)})
  .addRequest(search, {success: storeList((hub, {game}) => `${game}|${hub.guid}`)})
  .addRequest(setAvatar, {success: setUploadedImage('avatar')});

/**
 * No request action precedes this one. The success action creates the record itself, and without a
 * recorded start the response can't count as outdated.
 */
const held = hubs(
  undefined,
  getHub.success('one', {guid: 'a', name: 'A', roles: ['x', 'y']}, {id: 'a'}),
);

test('storeList keeps the order and skips entities without a valid key', () => {
  // `JSON.parse` makes `__proto__` an own property, whereas an object literal would set the
  // prototype.
  const items = JSON.parse(
    '[{"guid":"b"},{"guid":"__proto__"},null,{},{"guid":"a","roles":["y"],"__proto__":{"bad":1}}]',
  );
  const state = hubs(held, getHubs.success('all', {items}, undefined));
  expect(state.requests.all?.result).toEqual(['b', '', '', '', 'a']);
  // The merge keeps `name`, which the new row lacks, but replaces `roles` as a whole.
  expect(state.entities).toEqual({a: {guid: 'a', name: 'A', roles: ['y']}, b: {guid: 'b'}});
  expect({}).not.toHaveProperty('bad');

  const found = hubs(undefined, search.success('found', {results: [{guid: 'a'}]}, {game: 'g'}));
  expect(found.requests.found?.result).toEqual(['g|a']);
});

test.each([
  ['storeOne', {success: storeOne<Hub, unknown>('guid')}],
  ['the default reducer', undefined],
])('%s ignores a response if its record has changed since the request', (_, reducers) => {
  const event = {type: 'event', payload: {guid: 'a', name: 'New'}};
  const slice = createDomain('hubs', createEntitiesState<Hub>())
    .addRequest(getHub, reducers)
    .addSocket<Hub>('event', (state, {payload}) => {
      state.entities.a = payload;
      trackChange(state, 'a');
    });
  const request = getHub.request('one', {id: 'a'});
  const response = getHub.success('one', {guid: 'a', name: 'Old', avatar: 'old.jpg'}, {id: 'a'});
  // The first event sets the change count to 1, the request records 1, and the second event raises
  // it to 2. As 2 > 1, the response is ignored. Repeating the request records 2, so the same
  // response is then stored.
  const state = [request, event, response].reduce(slice, slice(undefined, event));
  expect(state.entities.a).toEqual(event.payload);
  expect([request, response].reduce(slice, state).entities.a).toEqual(response.payload);
});

test('setUploadedImage updates an existing record', () => {
  const upload = (id: string) =>
    hubs(held, setAvatar.success('up', {payload: {uploadUrl: 'new'}}, {id}));
  expect(upload('a').entities.a?.avatar).toBe('new');
  // Every plain object inherits `constructor`, so a lookup that isn't limited to own keys would
  // find `Object` and write `avatar` to it.
  expect(upload('constructor').entities).toBe(held.entities);
  expect(Object).not.toHaveProperty('avatar');
});

test("storeErrorCode stores the server's error code, or the client's code without a response", () => {
  const errorOf = (data?: unknown) => {
    const error = new AxiosError('No', 'ERR_NETWORK', {} as never, {}, {data} as AxiosResponse);
    return hubs(held, getHub.failure('one', error, {id: 'a'})).requests.one?.error;
  };
  expect(errorOf({errors: [{code: 'full'}]})).toBe('full');
  expect(errorOf()).toBe('ERR_NETWORK');
});
