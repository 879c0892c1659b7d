import {NO_RETRIES} from '#/core/rest/client';
import zelvanApi from '#/core/rest/zelvanApi';
import {championships, championshipV2, path} from '../championship/api';
import {SUBSCRIPTIONS} from '../championship/constants/statuses';
import type {ChampionshipTeamArgs, ChampionshipUserArgs, TeamLineUp} from './types';

const championshipsV2 = zelvanApi.createEndpoint('/championships/v2/championships');
const subscriptions = zelvanApi.createEndpoint('/championships/v1/subscription');

const below = (championshipId: string, ...segments: string[]) =>
  path(championshipId, 'subscription', ...segments);

export const subscriptionApi = {
  getChampionshipSubscriptions: (championshipId: string, params: object) =>
    championships.get(below(championshipId), {params}),
  getChampionshipSubscriptionByUser: (championshipId: string, userId: string) =>
    championships.get(below(championshipId, 'user', userId)),
  getChampionshipSubscriptionsByTeam: ({championshipId, teamId}: ChampionshipTeamArgs) =>
    championships.get(below(championshipId, 'team', teamId)),
  getTeamSubscriptions: ({teamId}: {teamId: string}) =>
    subscriptions.get(path('team', teamId), {
      params: {status: SUBSCRIPTIONS.ACTIVE_STATUS_CODES.join(',')},
    }),

  joinSubscription: (championshipId: string, teamId: string, team: TeamLineUp) =>
    championships.post(below(championshipId, teamId), team),
  /** It may make somebody else the captain, who alone may send it. */
  updateSubscription: (championshipId: string, teamId: string, changes: TeamLineUp) =>
    championships.put(below(championshipId, teamId), changes, NO_RETRIES),
  updateSubscriptionV2: (championshipId: string, subscriptionId: string, changes: TeamLineUp) =>
    championshipsV2.patch(
      path(championshipId, 'subscriptions', subscriptionId, 'members'),
      changes,
    ),
  changeCaptain: (championshipId: string, teamId: string, leader: string) =>
    championships.put(below(championshipId, teamId, 'captain'), {leader}, NO_RETRIES),
  checkIn: ({championshipId, teamId}: ChampionshipTeamArgs) =>
    championships.post(below(championshipId, teamId, 'checkin')),
  removeSubscription: ({championshipId, teamId}: ChampionshipTeamArgs) =>
    championships.delete(below(championshipId, teamId)),
  removeSubscriptionMember: ({
    championshipId,
    teamId,
    userId,
  }: ChampionshipTeamArgs & ChampionshipUserArgs) =>
    championships.delete(below(championshipId, 'team', teamId, 'members', userId)),

  moveTeamToGroup: (championshipId: string, teamId: string, group: number) =>
    championships.put(below(championshipId, teamId), {group}),
  manuallySeed: (championshipId: string, seeding: object) =>
    championships.put(below(championshipId, 'seed'), seeding),
  banSubscription: (championshipId: string, subscriptionId: string) =>
    championshipV2.post(path(championshipId, 'ban', 'subscription', subscriptionId)),
};
