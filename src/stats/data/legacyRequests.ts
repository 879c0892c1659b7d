/*
 * Connects stats API functions to Redux through `createApiModule`. Each block declares three
 * action types, passes them on together with an API function, and exports the resulting action
 * creators under names of their own. Reducers listen to the action types, while callers dispatch
 * the request creators.
 */
import {createApiModule} from '#/core/legacyRequests/createApiModule';
import * as api from './api';

/**
 * Hands the response body on unchanged, so a reducer has to expect the shape that the API returns.
 */
const identity = <T>(body: T) => body;

export const FETCH_GAME_STAT_CONFIG_REQUEST = 'FETCH_GAME_STAT_CONFIG_REQUEST';
export const FETCH_GAME_STAT_CONFIG_SUCCESS = 'FETCH_GAME_STAT_CONFIG_SUCCESS';
export const FETCH_GAME_STAT_CONFIG_FAILURE = 'FETCH_GAME_STAT_CONFIG_FAILURE';

/**
 * The generic names `request`, `success` and `failure` are renamed here, because the five blocks
 * share one module scope. The arguments are positional: the request, success and failure types,
 * then the API function.
 */
export const {
  request: fetchGameStatConfigRequest,
  success: fetchGameStatConfigSuccess,
  failure: fetchGameStatConfigFailure,
} = createApiModule(
  FETCH_GAME_STAT_CONFIG_REQUEST,
  FETCH_GAME_STAT_CONFIG_SUCCESS,
  FETCH_GAME_STAT_CONFIG_FAILURE,
  api.getGameStatConfig,
  identity,
);

export const FETCH_MATCH_STATS_REQUEST = 'FETCH_MATCH_STATS_REQUEST';
export const FETCH_MATCH_STATS_SUCCESS = 'FETCH_MATCH_STATS_SUCCESS';
export const FETCH_MATCH_STATS_FAILURE = 'FETCH_MATCH_STATS_FAILURE';

/**
 * The `getMatchStats` request of the `matchStats` domain calls the same API function, so a change
 * to that function affects both. The domain handles just its own request and doesn't store this
 * response.
 */
export const {
  request: fetchMatchStatsRequest,
  success: fetchMatchStatsSuccess,
  failure: fetchMatchStatsFailure,
} = createApiModule(
  FETCH_MATCH_STATS_REQUEST,
  FETCH_MATCH_STATS_SUCCESS,
  FETCH_MATCH_STATS_FAILURE,
  api.getMatchStats,
  identity,
);

export const FETCH_USER_STATS_REQUEST = 'FETCH_USER_STATS_REQUEST';
export const FETCH_USER_STATS_SUCCESS = 'FETCH_USER_STATS_SUCCESS';
export const FETCH_USER_STATS_FAILURE = 'FETCH_USER_STATS_FAILURE';

export const {
  request: fetchUserStatsRequest,
  success: fetchUserStatsSuccess,
  failure: fetchUserStatsFailure,
} = createApiModule(
  FETCH_USER_STATS_REQUEST,
  FETCH_USER_STATS_SUCCESS,
  FETCH_USER_STATS_FAILURE,
  api.getUserStats,
  identity,
);

export const FETCH_YEARLY_USER_STATS_REQUEST = 'FETCH_YEARLY_USER_STATS_REQUEST';
export const FETCH_YEARLY_USER_STATS_SUCCESS = 'FETCH_YEARLY_USER_STATS_SUCCESS';
export const FETCH_YEARLY_USER_STATS_FAILURE = 'FETCH_YEARLY_USER_STATS_FAILURE';

export const {
  request: fetchYearlyUserStatsRequest,
  success: fetchYearlyUserStatsSuccess,
  failure: fetchYearlyUserStatsFailure,
} = createApiModule(
  FETCH_YEARLY_USER_STATS_REQUEST,
  FETCH_YEARLY_USER_STATS_SUCCESS,
  FETCH_YEARLY_USER_STATS_FAILURE,
  api.getYearlyUserStats,
  identity,
);

export const FETCH_MATCH_HISTORY_USER_STATS_REQUEST = 'FETCH_MATCH_HISTORY_USER_STATS_REQUEST';
/**
 * `matchHistoryUserStats` uses this constant as the key of its handler. The handler reads the user
 * id and the page arguments from `meta.parameters`, in the order in which the request creator
 * received them.
 */
export const FETCH_MATCH_HISTORY_USER_STATS_SUCCESS = 'FETCH_MATCH_HISTORY_USER_STATS_SUCCESS';
export const FETCH_MATCH_HISTORY_USER_STATS_FAILURE = 'FETCH_MATCH_HISTORY_USER_STATS_FAILURE';

/** The only request in this file whose response is stored in a slice. */
export const {
  request: fetchMatchHistoryUserStatsRequest,
  success: fetchMatchHistoryUserStatsSuccess,
  failure: fetchMatchHistoryUserStatsFailure,
} = createApiModule(
  FETCH_MATCH_HISTORY_USER_STATS_REQUEST,
  FETCH_MATCH_HISTORY_USER_STATS_SUCCESS,
  FETCH_MATCH_HISTORY_USER_STATS_FAILURE,
  api.getMatchHistoryUserStats,
  identity,
);
