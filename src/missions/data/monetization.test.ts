/*
 * Tests the monetization reducers, selectors and API functions without a server. The reducer tests
 * fold a list of hand-made actions into a state, so the order of the list stands for the order in
 * which responses and events arrive. The last test swaps the HTTP adapter for a fake one that
 * records what was requested.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {AxiosError, type AxiosResponse, type InternalAxiosRequestConfig} from 'axios';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {membershipPaused, membershipsUpdated} from './memberships/events';
import {getMemberships} from './memberships/requests';
import {memberships_next} from './memberships/slice';
import type {MembershipEntityType} from './memberships/types';
import * as api from './monetization/api';
import {getUserMembershipSummaries} from './summaries/requests';
import {
  makeSelectPlatformSubscriptionType,
  selectUserPlatformSubscriptionType,
} from './summaries/selectors';
import {userMembershipsSummaries} from './summaries/slice';
import {userTicketAdded} from './tokens/events';
import {getMyTokens, redeemCoupon} from './tokens/requests';
import {monetizationTokens} from './tokens/slice';

// Each row holds the types of the platform memberships, then the results of
// `makeSelectPlatformSubscriptionType` and `selectUserPlatformSubscriptionType`. The last two rows
// differ for the second selector: a platform membership without a type gives 'plus', no platform
// membership gives undefined.
test.each<[(string | undefined)[], string, string | undefined]>([
  [['premium', 'unlimited'], 'unlimited', 'premium'],
  [['drevik'], 'plus', undefined],
  [[undefined], 'free', 'plus'],
  [[], 'free', undefined],
])(
  'for the platform memberships %j, the two selectors return %s and %s',
  (types, first, second) => {
    // The organizer's 'premium' is present in every row. A selector that ignored `entityType`
    // would return it for the row without platform memberships.
    const summaries = [
      {entityType: 'organizer', membershipType: 'premium'},
      ...types.map(membershipType => ({entityType: 'platform', membershipType})),
    ];
    const state = {userMembershipsSummaries: {entities: {u: summaries}}} as unknown as RootState;
    expect(makeSelectPlatformSubscriptionType()(state, {userId: 'u'})).toBe(first);
    expect(selectUserPlatformSubscriptionType(state, {userId: 'u'})).toBe(second);
  },
);

test('removes only memberships of the requested type', () => {
  // Both memberships support the same entity ID, so only the type tells them apart. The type
  // doubles as the subscription ID, which makes the remaining key readable in the assertion.
  const of = (type: MembershipEntityType) => ({
    subscriptionId: type,
    entityDetails: {entityId: {id: 'e', type}},
  });
  const before = memberships_next(
    undefined,
    getMemberships.success('all', [of('platform'), of('organizer')], undefined),
  );
  // An empty response to a query with only `entityType` means that all platform memberships have
  // ended. The organizer's wasn't asked for, so its absence proves nothing and it stays.
  const after = memberships_next(
    before,
    getMemberships.success('one', [], {entityType: 'platform'}),
  );
  expect(Object.keys(after.entities)).toEqual(['organizer']);
});

test('keeps newer purchases and pauses when an outdated list arrives', () => {
  const args = {userId: 'u'};
  // Subscription and product share one ID, so the same names can be expected in both slices.
  const bought = (...ids: string[]) =>
    ids.map(id => ({subscriptionId: id, productSummary: {productNumber: {productId: id}}}));
  const summaries = (...ids: string[]) =>
    ids.map(productId => ({productId, nicknameChange: {eligible: true}}));
  const push = (event: {dataActionType: string}, entity: unknown) => ({
    type: event.dataActionType,
    payload: {entity},
    meta: args,
  });
  // Both requests start before the pushes and are answered after them, so the responses still list
  // 'gone' and lack 'new'. Both reducers run through the same actions.
  const applyLateResponses = (...pushes: UnknownAction[]) => {
    const all = [
      getMemberships.request('list', undefined),
      getUserMembershipSummaries.request('short', args),
      ...pushes,
      getMemberships.success('list', bought('old', 'gone'), undefined),
      getUserMembershipSummaries.success('short', summaries('old', 'gone'), args),
    ];
    const {entities} = all.reduce(memberships_next, memberships_next(undefined, {type: ''}));
    // An explicit `undefined` still counts as the initial value for `reduce`, so the reducer gets
    // the first action with its own initial state.
    const short = all.reduce(userMembershipsSummaries, undefined)?.entities.u;
    return [entities, short?.map(({productId, nicknameChange}) => [productId, nicknameChange])];
  };
  const [old, fresh] = bought('old', 'new');
  const update = push(membershipsUpdated, [old, fresh]);
  // The pushed list wins in both slices: 'gone' is dropped and 'new' is kept. The late summaries
  // still add `nicknameChange` to 'old', while 'new' has none because no response described it.
  expect(applyLateResponses(update)).toEqual([
    {old, new: fresh},
    [
      ['old', {eligible: true}],
      ['new', undefined],
    ],
  ]);
  // The pause also has to survive the late responses. The membership stays in the entities with
  // `paused` set, but leaves the short summaries.
  const [entities, short] = applyLateResponses(update, push(membershipPaused, old));
  expect(entities).toMatchObject({old: {paused: true}, new: fresh});
  expect(short).toEqual([['new', undefined]]);
});

test('adds up the tickets of events, and stores why a coupon was rejected', () => {
  const added = {
    type: userTicketAdded.dataActionType,
    payload: {entity: {tokenId: 't', quantity: 3, totalQuantity: 3}},
  };
  // The reason for the rejection sits in the payload of the error's response, next to a general
  // message.
  const response = {data: {payload: {errorType: 'expired'}, message: 'No'}} as AxiosResponse;
  const actions: UnknownAction[] = [
    getMyTokens.success('mine', [{tokenId: 't', quantity: 5, totalQuantity: 9}], undefined),
    added,
    redeemCoupon.failure(
      'coupon',
      new AxiosError('', '', {} as InternalAxiosRequestConfig, {}, response),
      {coupon: 'x'},
    ),
  ];
  const state = actions.reduce(monetizationTokens, monetizationTokens(undefined, {type: ''}));
  // The event's amounts are added to the loaded ones instead of replacing them: 5 + 3 = 8 and 9 +
  // 3 = 12.
  expect(state.entities.t).toMatchObject({quantity: 8, totalQuantity: 12});
  expect(state.requests.coupon?.error).toBe('expired');
});

test('sends requests for several users one after another, and stops after a failure', async () => {
  const requested: unknown[] = [];
  zelvanApi.setAdapter(async (config: InternalAxiosRequestConfig) => {
    // Recorded before the possible failure below, so a request that fails is listed too.
    requested.push(config.params?.userIds ?? config.url);
    if (config.url?.includes('gone')) throw new Error('gone');
    return {
      config,
      status: 200,
      data: {payload: config.params?.userIds?.split(',')},
    } as AxiosResponse;
  });
  const userIds = [...'abcdefghijkl'];
  // The fake server echoes the IDs of each batch, so getting all twelve back in order shows that
  // the lists were merged.
  expect((await api.getTokenSummariesStaggered({userIds})).data.payload).toEqual(userIds);
  // `splice(0)` also empties the record, so the assertion at the end sees only the requests of the
  // second call.
  expect(requested.splice(0)).toEqual(['a,b,c,d,e', 'f,g,h,i,j', 'k,l']);
  await expect(api.getMultipleUsersMembershipSummaries(['a/b', 'gone', 'c'])).rejects.toThrow(
    'gone',
  );
  // 'c' was never requested because 'gone' failed first. The slash in 'a/b' is encoded, so it
  // doesn't split the path.
  expect(requested).toEqual(['/v1/memberships/a%2Fb/summary', '/v1/memberships/gone/summary']);
});
