/*
 * Maps the operations on tournament entries to HTTP calls and returns the raw client responses,
 * which the request definitions unwrap. Most paths come from one helper that puts `subscription`
 * after the championship ID, while the requests for a team's entries, for version 2 and for bans
 * build theirs separately. Calls that can hand the captaincy to someone else are sent with
 * NO_RETRIES.
 */
import {NO_RETRIES} from '#/core/rest/client';
import zelvanApi from '#/core/rest/zelvanApi';
import {buildPath, championships, championshipV2} from '../championship/api';
import {SUBSCRIPTIONS} from '../championship/constants/statuses';
import type {ChampionshipTeamArgs, ChampionshipUserArgs, TeamLineUp} from './types';

const championshipsV2 = zelvanApi.createEndpoint('/championships/v2/championships');
/**
 * Serves lookups that span championships, so its paths start with the team and contain no
 * championship ID.
 */
const subscriptions = zelvanApi.createEndpoint('/championships/v1/subscription');

/**
 * For example, ('c1', 'team', 't1') passes 'c1', 'subscription', 'team' and 't1' to `buildPath`,
 * in this order.
 */
const getSubscriptionPath = (championshipId: string, ...segments: string[]) =>
  buildPath(championshipId, 'subscription', ...segments);

/** The requests for tournament entries, which the server calls subscriptions. */
export const subscriptionApi = {
  getChampionshipSubscriptions: (championshipId: string, params: object) =>
    championships.get(getSubscriptionPath(championshipId), {params}),
  getChampionshipSubscriptionByUser: (championshipId: string, userId: string) =>
    championships.get(getSubscriptionPath(championshipId, 'user', userId)),
  getChampionshipSubscriptionsByTeam: ({championshipId, teamId}: ChampionshipTeamArgs) =>
    championships.get(getSubscriptionPath(championshipId, 'team', teamId)),
  // Asks for active entries only. The status codes are joined with commas into a single `status`
  // parameter.
  getTeamSubscriptions: ({teamId}: {teamId: string}) =>
    subscriptions.get(buildPath('team', teamId), {
      params: {status: SUBSCRIPTIONS.ACTIVE_STATUS_CODES.join(',')},
    }),

  joinSubscription: (championshipId: string, teamId: string, team: TeamLineUp) =>
    championships.post(getSubscriptionPath(championshipId, teamId), team),
  /**
   * Never retried. The request can appoint another captain, and the server would then reject a
   * retry by the previous captain.
   */
  updateSubscription: (championshipId: string, teamId: string, changes: TeamLineUp) =>
    championships.put(getSubscriptionPath(championshipId, teamId), changes, NO_RETRIES),
  // Addresses the entry by its own ID, whereas `updateSubscription` addresses it by the team's ID.
  updateSubscriptionV2: (championshipId: string, subscriptionId: string, changes: TeamLineUp) =>
    championshipsV2.patch(
      buildPath(championshipId, 'subscriptions', subscriptionId, 'members'),
      changes,
    ),
  // Not retried for the same reason as `updateSubscription`: after the first attempt succeeds, the
  // sender may no longer be the captain.
  changeCaptain: (championshipId: string, teamId: string, leader: string) =>
    championships.put(getSubscriptionPath(championshipId, teamId, 'captain'), {leader}, NO_RETRIES),
  checkIn: ({championshipId, teamId}: ChampionshipTeamArgs) =>
    championships.post(getSubscriptionPath(championshipId, teamId, 'checkin')),
  removeSubscription: ({championshipId, teamId}: ChampionshipTeamArgs) =>
    championships.delete(getSubscriptionPath(championshipId, teamId)),
  // Here `team` precedes the team ID, unlike in `removeSubscription`, where the ID directly
  // follows `subscription`.
  removeSubscriptionMember: ({
    championshipId,
    teamId,
    userId,
  }: ChampionshipTeamArgs & ChampionshipUserArgs) =>
    championships.delete(getSubscriptionPath(championshipId, 'team', teamId, 'members', userId)),

  // Shares its path and method with `updateSubscription`. Only the body, which holds just the
  // group, tells the two apart.
  moveTeamToGroup: (championshipId: string, teamId: string, group: number) =>
    championships.put(getSubscriptionPath(championshipId, teamId), {group}),
  // The word `seed` stands where other paths have the team ID, because this call concerns the
  // whole championship.
  manuallySeed: (championshipId: string, seeding: object) =>
    championships.put(getSubscriptionPath(championshipId, 'seed'), seeding),
  banSubscription: (championshipId: string, subscriptionId: string) =>
    championshipV2.post(buildPath(championshipId, 'ban', 'subscription', subscriptionId)),
};
