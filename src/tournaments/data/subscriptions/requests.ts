/*
 * Defines the reads and changes of tournament entries as named requests that hooks dispatch and
 * the slice handles. Each definition turns one argument object into an API call and extracts the
 * payload from its response. The argument objects matter beyond the call, because the slice's
 * reducers read the IDs in them to find entries and track changes.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import type {ItemsResponse, WithChampionshipId} from '../championship/types';
import {subscriptionApi as api} from './api';
import type {ChampionshipTeamArgs, ChampionshipUserArgs, Subscription, TeamLineUp} from './types';

/**
 * The slice and the socket events use this same string for their domain, so the three must change
 * together.
 */
const DOMAIN = 'championshipSubscriptions';

type Filters = WithChampionshipId & {limit?: number; offset?: number; [filter: string]: unknown};

/**
 * The only request here that sets `staleTime`. The slice also checks its responses against tracked
 * changes, so an outdated one does not replace a newer entry.
 */
export const getChampionshipSubscriptionsByUser = createRequest(
  DOMAIN,
  'getChampionshipSubscriptionsByUser',
  extractRecord<ChampionshipUserArgs, Subscription>(({championshipId, userId}) =>
    api.getChampionshipSubscriptionByUser(championshipId, userId),
  ),
  {defaultOptions: {staleTime: 0}},
);
/**
 * The registered name says `Subscription`, the constant `Subscriptions`, so a search for one does
 * not find the other.
 */
export const getChampionshipSubscriptionsByTeam = createRequest(
  DOMAIN,
  'getChampionshipSubscriptionByTeam',
  extractPayload<ChampionshipTeamArgs, Subscription | undefined>(
    api.getChampionshipSubscriptionsByTeam,
  ),
);
/**
 * The championship ID goes into the path and everything else into the query. {championshipId:
 * 'c1', status: 'joined'} sends limit 20, offset 0 and status 'joined'; the next page needs offset
 * 20.
 */
export const getChampionshipSubscriptions = createRequest(
  DOMAIN,
  'getChampionshipSubscriptions',
  extractPayload<Filters, ItemsResponse<Subscription>>(
    ({championshipId, limit = 20, offset = 0, ...filters}) =>
      api.getChampionshipSubscriptions(championshipId, {limit, offset, ...filters}),
  ),
);
export const getTeamSubscriptions = createRequest(
  DOMAIN,
  'getTeamSubscriptions',
  extractPayload<{teamId: string}, ItemsResponse<Subscription>>(api.getTeamSubscriptions),
);

/**
 * Registered as `joinSubscription`, not under the name of the constant.
 */
export const joinChampionship = createMutation(
  DOMAIN,
  'joinSubscription',
  extractPayload<ChampionshipTeamArgs & {team: TeamLineUp}, Subscription>(
    ({championshipId, teamId, team}) => api.joinSubscription(championshipId, teamId, team),
  ),
);
export const updateSubscription = createMutation(
  DOMAIN,
  'updateSubscription',
  extractPayload<ChampionshipTeamArgs & {changes: TeamLineUp}, Subscription>(
    ({championshipId, teamId, changes}) => api.updateSubscription(championshipId, teamId, changes),
  ),
);
/**
 * Has no team ID. The slice's success reducer needs only the championship ID from the arguments
 * and takes the entry from the response.
 */
export const updateSubscriptionV2 = createMutation(
  DOMAIN,
  'updateSubscriptionV2',
  extractPayload<WithChampionshipId & {subscriptionId: string; changes: TeamLineUp}, Subscription>(
    ({championshipId, subscriptionId, changes}) =>
      api.updateSubscriptionV2(championshipId, subscriptionId, changes),
  ),
);
/**
 * The captain's ID is sent to the server as `leader`.
 */
export const changeCaptainSubscription = createMutation(
  DOMAIN,
  'changeCaptain',
  extractPayload<ChampionshipTeamArgs & {captainId: string}, Subscription>(
    ({championshipId, teamId, captainId}) => api.changeCaptain(championshipId, teamId, captainId),
  ),
);
export const checkIn = createMutation(
  DOMAIN,
  'checkin',
  extractPayload<ChampionshipTeamArgs, Subscription>(api.checkIn),
);
/**
 * The slice ignores this response and finds the entries to delete by the championship and team IDs
 * in the arguments.
 */
export const removeSubscription = createMutation(
  DOMAIN,
  'removeSubscription',
  extractPayload(api.removeSubscription),
);
/**
 * `userId` must stay in the arguments, since the slice removes that ID from the role lists of the
 * team's entries.
 */
export const removeSubscriptionMember = createMutation(
  DOMAIN,
  'removeSubscriptionMember',
  extractPayload(api.removeSubscriptionMember),
);
