/*
 * Turns the round calls of the API module into requests and mutations that the Redux domains
 * handle. Rounds belong to one domain and the three configuration requests to another. For the
 * configurations, small adapters unpack the single argument object of a request into the
 * positional parameters of the API.
 */
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload} from '#/core/rest/extract';
import type {ItemsResponse, MatchConfiguration, WithChampionshipId} from '../championship/types';
import {roundsApi as api, type RoundsArgs} from './api';
import type {GroupRound, RoundArgs, RoundConfiguration} from './types';

/**
 * The domain that handles these requests is created with the same string.
 */
const CONFIGURATION = 'championshipRoundConfiguration';

export const getChampionshipGroups = createRequest(
  'championshipGroup',
  'getChampionshipGroups',
  extractPayload<RoundsArgs, ItemsResponse<GroupRound>>(api.getChampionshipGroups),
);

/**
 * The payload type includes undefined, so a reducer must not assume that there are items.
 */
export const getAllChampionshipRoundConfigurations = createRequest(
  CONFIGURATION,
  'getAllChampionshipRoundConfigurations',
  extractPayload<WithChampionshipId, ItemsResponse<RoundConfiguration> | undefined>(
    ({championshipId}) => api.fetchAllChampionshipRoundConfigurations(championshipId),
  ),
  {defaultOptions: {staleTime: 0}},
);
/**
 * The settings arrive as `data` and are sent as `matchConfiguration`. The response is typed as
 * unknown, and the domain has no success reducer that would read it.
 */
export const saveChampionshipRoundConfiguration = createMutation(
  CONFIGURATION,
  'saveChampionshipRoundConfiguration',
  extractPayload<RoundArgs & {data: MatchConfiguration}, unknown>(
    ({championshipId, group, round, data}) =>
      api.saveChampionshipRoundConfiguration(championshipId, group, round, data),
  ),
);
export const deleteChampionshipRoundConfiguration = createMutation(
  CONFIGURATION,
  'deleteChampionshipRoundConfiguration',
  extractPayload<RoundArgs, unknown>(({championshipId, group, round}) =>
    api.deleteChampionshipRoundConfiguration(championshipId, group, round),
  ),
);
