/*
 * Builds the HTTP calls for the groups, bracket and round configurations of a championship. Group
 * calls go through `championships` and configuration calls through `championshipV2`. Reading,
 * saving and deleting the configuration of a round share one path helper, so they address the same
 * resource.
 */
import {buildPath, championships, championshipV2} from '../championship/api';
import type {MatchConfiguration, WithChampionshipId} from '../championship/types';
import type {RoundArgs} from './types';

export type RoundsArgs = WithChampionshipId & {group: number; round: number[]};

const getConfigurationPath = (championshipId: string, group: number, round: number) =>
  buildPath(championshipId, 'configuration', 'group', group, 'round', round);

export const roundsApi = {
  // The rounds are joined into one query parameter, so `[1, 2]` is passed as `1,2`.
  getChampionshipGroups: ({championshipId, group, round}: RoundsArgs) =>
    championships.get(buildPath(championshipId, 'group', group), {
      params: {round: round.join(',')},
    }),
  // Requests the bracket of group 1 if no group is given.
  getChampionshipBracket: ({championshipId, group = 1}: WithChampionshipId & {group?: number}) =>
    championships.get(buildPath(championshipId, 'group', group, 'bracket')),

  // The path ends at the group, so the round is known only from the body.
  generateRound: ({championshipId, group, round}: RoundArgs) =>
    championships.post(buildPath(championshipId, 'group', group), {championshipId, group, round}),

  fetchAllChampionshipRoundConfigurations: (championshipId: string) =>
    championshipV2.get(buildPath(championshipId, 'configuration')),
  fetchChampionshipRoundConfiguration: (championshipId: string, group: number, round: number) =>
    championshipV2.get(getConfigurationPath(championshipId, group, round)),
  // The body repeats the championship, group and round from the path, next to the settings
  // themselves.
  saveChampionshipRoundConfiguration: (
    championshipId: string,
    group: number,
    round: number,
    matchConfiguration: MatchConfiguration,
  ) =>
    championshipV2.put(getConfigurationPath(championshipId, group, round), {
      championshipId,
      group,
      round,
      matchConfiguration,
    }),
  deleteChampionshipRoundConfiguration: (championshipId: string, group: number, round: number) =>
    championshipV2.delete(getConfigurationPath(championshipId, group, round)),
};
