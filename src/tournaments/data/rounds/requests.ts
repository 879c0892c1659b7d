import {createRequest, createWrite} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import type {ByChampionship, Items, MatchConfiguration} from '../championship/types';
import {roundsApi as api, type ByRounds} from './api';
import type {ByRound, GroupRound, RoundConfiguration} from './types';

const CONFIGURATION = 'championshipRoundConfiguration';

export const getChampionshipGroups = createRequest(
  'championshipGroup',
  'getChampionshipGroups',
  extractPayload<ByRounds, Items<GroupRound>>(api.getChampionshipGroups),
);

export const getAllChampionshipRoundConfigurations = createRequest(
  CONFIGURATION,
  'getAllChampionshipRoundConfigurations',
  extractPayload<ByChampionship, Items<RoundConfiguration> | undefined>(({championshipId}) =>
    api.fetchAllChampionshipRoundConfigurations(championshipId),
  ),
  {defaultOptions: {staleTime: 0}},
);
export const saveChampionshipRoundConfiguration = createWrite(
  CONFIGURATION,
  'saveChampionshipRoundConfiguration',
  extractPayload<ByRound & {data: MatchConfiguration}, unknown>(
    ({championshipId, group, round, data}) =>
      api.saveChampionshipRoundConfiguration(championshipId, group, round, data),
  ),
);
export const deleteChampionshipRoundConfiguration = createWrite(
  CONFIGURATION,
  'deleteChampionshipRoundConfiguration',
  extractPayload<ByRound, unknown>(({championshipId, group, round}) =>
    api.deleteChampionshipRoundConfiguration(championshipId, group, round),
  ),
);
