import {championships, championshipV2, path} from '../championship/api';
import type {MatchConfiguration, WithChampionshipId} from '../championship/types';
import type {RoundArgs} from './types';

export type RoundsArgs = WithChampionshipId & {group: number; round: number[]};

const configuration = (championshipId: string, group: number, round: number) =>
  path(championshipId, 'configuration', 'group', group, 'round', round);

export const roundsApi = {
  getChampionshipGroups: ({championshipId, group, round}: RoundsArgs) =>
    championships.get(path(championshipId, 'group', group), {params: {round: round.join(',')}}),
  getChampionshipBracket: ({championshipId, group = 1}: WithChampionshipId & {group?: number}) =>
    championships.get(path(championshipId, 'group', group, 'bracket')),

  generateRound: ({championshipId, group, round}: RoundArgs) =>
    championships.post(path(championshipId, 'group', group), {championshipId, group, round}),

  fetchAllChampionshipRoundConfigurations: (championshipId: string) =>
    championshipV2.get(path(championshipId, 'configuration')),
  fetchChampionshipRoundConfiguration: (championshipId: string, group: number, round: number) =>
    championshipV2.get(configuration(championshipId, group, round)),
  saveChampionshipRoundConfiguration: (
    championshipId: string,
    group: number,
    round: number,
    matchConfiguration: MatchConfiguration,
  ) =>
    championshipV2.put(configuration(championshipId, group, round), {
      championshipId,
      group,
      round,
      matchConfiguration,
    }),
  deleteChampionshipRoundConfiguration: (championshipId: string, group: number, round: number) =>
    championshipV2.delete(configuration(championshipId, group, round)),
};
