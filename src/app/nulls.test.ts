/*
 * Feeds null fields, null lists and null list entries into mappers, normalizers and the root
 * reducer, and compares what comes out with an expected value. Rows that concern stored data go
 * through getStateAfter, which replays a request and its success on an initial state, so thunk and
 * reducer are checked together. The other rows call a function directly. Rows with mixed lists
 * keep one valid entry beside the broken one, to show that the valid entry survives.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import {mapSessionV1ToSession} from '#/auth/session/mapSession';
import {normalizeProducts} from '#/chat/state/products/api';
import {normalizePosts} from '#/feed/data/normalize';
import {getStreams} from '#/feed/data/streams';
import {parseCustomRules} from '#/hubs/data/rules/parseCustomRules';
import {getVotedEntitiesByType} from '#/matchmaking/data/match/factions';
import {getUserQueues} from '#/matchmaking/data/queues/requests';
import {getUserMatches} from '#/matchmaking/data/userMatches/requests';
import {getCampaignMetadata} from '#/missions/data/campaigns/metadata';
import {getActivityRecipientsCount} from '#/shell/activity/requests';
import {getUserTeams} from '#/teams/data/requests';
import {fillMissingRoles, isSameLineUp} from '#/tournaments/joining/banner/members';
import {pairWithStandings} from '#/tournaments/screens/bracket/standings';
import {getBlocks} from '#/users/data/blocks/requests';
import {getFriendRequests, getFriendRequestsCount} from '#/users/data/friendRequests/requests';
import {type RootState, rootReducer} from './rootReducer';

/**
 * The part of a request thunk that is needed to build its actions by hand, without sending
 * anything. Declaring the response as never lets thunks with different response types fit, because
 * a function that accepts some type also accepts never.
 */
interface RequestThunk<A> {
  getRequestIdAndPagination: (args: A) => {requestId: string};
  request: (id: string, args: A) => UnknownAction;
  success: (id: string, response: never, args: A) => UnknownAction;
}

/** Returns the app's state after a request with this response. */
function getStateAfter<A>(thunk: RequestThunk<A>, args: A, response: unknown): RootState {
  // The id comes from the same arguments that both actions receive, so the success is matched to
  // the request that was started for it.
  const {requestId} = thunk.getRequestIdAndPagination(args);
  const asked = rootReducer(undefined, thunk.request(requestId, args));
  // The success is applied to the state that already knows the request, as it would be in the
  // running app.
  return rootReducer(asked, thunk.success(requestId, response as never, args));
}

const me = {userId: 'me'};
const user = {id: 'a'};
const blocked = {id: 'a', type: 'user'};
/**
 * Entities are stored under their normalized id, which may combine several values: match m of
 * player me appears as "me|m".
 */
const getEntityIds = (slice: {entities: object}) => Object.keys(slice.entities);

// Services send null for missing values. After an account was deleted, lists can contain entries
// without the deleted record.
test.each<[string, () => unknown, unknown]>([
  [
    'the queues of a player',
    () =>
      getStateAfter(getUserQueues, me, {players: null, lastPlayed: null}).userQueues.entities.me,
    {lastPlayed: null},
  ],
  [
    'the matches of a player',
    () =>
      getEntityIds(
        getStateAfter(getUserMatches, me, {CHECK_IN: [{id: 'm'}], ONGOING: null}).userMatches,
      ),
    ['me|m'],
  ],
  [
    'the friend requests of an account',
    () => {
      // The null entry is dropped and the other is reduced to its user id, so [null, {user_id:
      // 'a'}] becomes ['a'].
      const payload = {id: 'me', pending_friend_requests: [null, {user_id: 'a'}]};
      return mapSessionV1ToSession(payload as never).pending_friend_requests;
    },
    ['a'],
  ],
  [
    'the teams of a player',
    () => getEntityIds(getStateAfter(getUserTeams, me, null).teams_next),
    [],
  ],
  [
    'the number of friend requests',
    () => getStateAfter(getFriendRequestsCount, me, null).friendRequestsCount.entity,
    0,
  ],
  [
    'friend requests',
    () =>
      getEntityIds(
        getStateAfter(getFriendRequests, me, [{user: null}, null, {user}]).friendRequests,
      ),
    ['a'],
  ],
  [
    'the number of notifications',
    () => {
      // Id and type move into the key and the count stays in the value: a row with id a, type user
      // and count 2 becomes a_user: {count: 2}.
      const rows = [null, {...user, type: 'user', count: 2}];
      return getStateAfter(getActivityRecipientsCount, undefined, rows).activityRecipients.entities;
    },
    {a_user: {count: 2}},
  ],
  [
    'a list of blocked profiles',
    () => {
      // Two rows come in, and the one whose profile is null must vanish from the entities as well
      // as from the result list of the request.
      const {blocks} = getStateAfter(getBlocks, {...me, type: 'social'}, [
        {blocked: null},
        {blocked},
      ]);
      // The result must hold exactly one id. Its format is left open, since any string matches.
      return [getEntityIds(blocks).length, Object.values(blocks.requests)[0]?.result];
    },
    [1, [expect.any(String)]],
  ],
  [
    'streams',
    () => {
      // Both streams start with a profile. The first loses it below, so the two entries differ in
      // nothing but their stream id and the null.
      const [gone, live] = ['gone', 'live'].map(stream_id => ({
        stream: {stream_id},
        profile: user,
      }));
      const results = [{...gone, profile: null}, live];
      return getEntityIds(getStateAfter(getStreams, {algorithm: 'x'}, {results}).streams);
    },
    ['live'],
  ],
  [
    'a post',
    () => {
      // The post itself must be kept although its creator, mentions and likes are null. Just the
      // null entry beside it in the list is dropped.
      const post = {id: 'p', mentions: null, creator: null, socials: {like: null, repost: {}}};
      return normalizePosts([null, post] as never).result;
    },
    ['p'],
  ],
  ['products', () => normalizeProducts([{productNumber: null}] as never).products, {}],
  ['rules', () => parseCustomRules(null).rules, []],
  [
    'a vote',
    () => getVotedEntitiesByType({voted_entity_types: ['map'], map: {pick: ['a'], entities: null}}),
    {},
  ],
  ['a round', () => pairWithStandings(null), []],
  [
    'a mission',
    () => getCampaignMetadata({id: 'c', status: 'active', missions: null, rewards: null}).reward,
    {type: 'points', amount: 0},
  ],
  [
    'the goal of a mission',
    () => {
      // The const assertion keeps type and status as literal types instead of widening them to
      // string. The null target and value are expected to come out as max 0 and current 0.
      const mission = {id: 'm', type: 'wins', status: 'active', target: null, value: null} as const;
      return getCampaignMetadata({id: 'c', missions: [mission]}).currentMission?.progress;
    },
    {type: 'wins', current: 0, max: 0},
  ],
  ['a lineup', () => fillMissingRoles({coaches: null}).coaches, []],
  ['two lineups', () => isSameLineUp({roster: ['a'], coaches: null}, {roster: ['a']}), true],
])('handles null in %s', (_, read, expected) => {
  // The function is called inside the test, so an exception fails its own row and not the whole
  // table. toEqual treats an undefined property like a missing one, but still tells null from
  // undefined.
  expect(read()).toEqual(expected);
});
