import {createRequest, createWrite} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import type {ByChampionship, Items} from '../championship/types';
import {subscriptionApi as api} from './api';
import type {ByTeam, ByUser, Subscription, TeamLineUp} from './types';

const DOMAIN = 'championshipSubscriptions';

type Filters = ByChampionship & {limit?: number; offset?: number; [filter: string]: unknown};

export const getChampionshipSubscriptionsByUser = createRequest(
  DOMAIN,
  'getChampionshipSubscriptionsByUser',
  extractRecord<ByUser, Subscription>(({championshipId, userId}) =>
    api.getChampionshipSubscriptionByUser(championshipId, userId),
  ),
  {defaultOptions: {staleTime: 0}},
);
export const getChampionshipSubscriptionsByTeam = createRequest(
  DOMAIN,
  'getChampionshipSubscriptionByTeam',
  extractPayload<ByTeam, Subscription | undefined>(api.getChampionshipSubscriptionsByTeam),
);
export const getChampionshipSubscriptions = createRequest(
  DOMAIN,
  'getChampionshipSubscriptions',
  extractPayload<Filters, Items<Subscription>>(
    ({championshipId, limit = 20, offset = 0, ...filters}) =>
      api.getChampionshipSubscriptions(championshipId, {limit, offset, ...filters}),
  ),
);
export const getTeamSubscriptions = createRequest(
  DOMAIN,
  'getTeamSubscriptions',
  extractPayload<{teamId: string}, Items<Subscription>>(api.getTeamSubscriptions),
);

export const joinChampionship = createWrite(
  DOMAIN,
  'joinSubscription',
  extractPayload<ByTeam & {team: TeamLineUp}, Subscription>(({championshipId, teamId, team}) =>
    api.joinSubscription(championshipId, teamId, team),
  ),
);
export const updateSubscription = createWrite(
  DOMAIN,
  'updateSubscription',
  extractPayload<ByTeam & {changes: TeamLineUp}, Subscription>(
    ({championshipId, teamId, changes}) => api.updateSubscription(championshipId, teamId, changes),
  ),
);
export const updateSubscriptionV2 = createWrite(
  DOMAIN,
  'updateSubscriptionV2',
  extractPayload<ByChampionship & {subscriptionId: string; changes: TeamLineUp}, Subscription>(
    ({championshipId, subscriptionId, changes}) =>
      api.updateSubscriptionV2(championshipId, subscriptionId, changes),
  ),
);
export const changeCaptainSubscription = createWrite(
  DOMAIN,
  'changeCaptain',
  extractPayload<ByTeam & {captainId: string}, Subscription>(
    ({championshipId, teamId, captainId}) => api.changeCaptain(championshipId, teamId, captainId),
  ),
);
export const checkIn = createWrite(
  DOMAIN,
  'checkin',
  extractPayload<ByTeam, Subscription>(api.checkIn),
);
export const removeSubscription = createWrite(
  DOMAIN,
  'removeSubscription',
  extractPayload(api.removeSubscription),
);
export const removeSubscriptionMember = createWrite(
  DOMAIN,
  'removeSubscriptionMember',
  extractPayload(api.removeSubscriptionMember),
);
