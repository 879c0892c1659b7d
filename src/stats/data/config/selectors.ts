import {weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {makeGameFieldSelector} from '#/games/data/config/selectors';
import type {MediaValue, StatsConfig, WithGameId} from '../types';
import {isMediaLabel} from './media';

export const selectGameStatsConfig = (state: RootState) => state.gameStatsConfig.entities;

const selectConfig = (state: RootState, gameId?: string) =>
  getOwn(selectGameStatsConfig(state), gameId);
const makeConfigSelector = makeGameFieldSelector(selectConfig);
const makeGroupingSelector = makeGameFieldSelector(
  (state, gameId) => selectConfig(state, gameId)?.grouping,
);

// Labels and images of stats

export const selectGameLabelMappings = makeConfigSelector(config => config.mapping);

const selectStat = (state: RootState, game: WithGameId, statId?: string) =>
  getOwn(selectGameLabelMappings(state, game), statId);

export const selectStatLabel = (state: RootState, args: WithGameId & {statId?: string}) =>
  selectStat(state, args, args.statId)?.label?.en;
/**
 * Selects the title of the list that shows a player's stats for each map. `key` is the id of the
 * stat whose values are maps.
 */
export const selectMatchPreferencesTitle = (state: RootState, args: WithGameId & {key?: string}) =>
  selectStat(state, args, args.key)?.label?.en;
/** Selects the label and images of a map. `key` is the id of the stat whose values are maps. */
export const selectMapPreferences = (
  state: RootState,
  args: WithGameId & {key?: string; mapId?: string},
) => getOwn(selectStat(state, args, args.key)?.values, args.mapId);

/**
 * Selects the labels and images of all stat values that have images, such as maps. The result is
 * indexed by stat id, then by value.
 */
export const selectAllMatchImages = makeConfigSelector(
  weakMapMemoize(
    ({mapping}: StatsConfig): Record<string, Record<string, MediaValue>> | null | undefined =>
      mapping &&
      Object.fromEntries(
        Object.entries(mapping).flatMap(([statId, {values}]) =>
          isMediaLabel(values) ? [[statId, values]] : [],
        ),
      ),
  ),
);
/** Selects the labels and images of the game's maps. */
export const selectMatchPrefsImages = (state: RootState, game: WithGameId) =>
  getOwn(selectAllMatchImages(state, game), selectMatchPrefsLabels(state, game)?.key);

// Which stats are shown on which screen

export const selectGameGrouping = makeConfigSelector(config => config.grouping);
export const selectGameMainStatsLabels = makeGroupingSelector(grouping => grouping.main_stats);
export const selectStatsPrefsKeys = makeGroupingSelector(grouping => grouping.performance_by_match);
export const selectStatsAvgPrefsKeys = makeGroupingSelector(grouping => grouping.performance);
export const selectMatchPrefsOverviewLabels = makeGroupingSelector(
  grouping => grouping.match_pref_overview,
);
export const selectMatchPrefsLabels = makeGroupingSelector(grouping => grouping.match_pref);
export const selectTotalMatchesPlayedKey = makeGroupingSelector(
  grouping => grouping.user_total_matches_played,
);
export const selectWinRateKey = makeGroupingSelector(grouping => grouping.user_win_rate);
export const selectRecentResultsKey = makeGroupingSelector(
  grouping => grouping.user_recent_results,
);
export const selectTeamResultSummary = makeGroupingSelector(
  grouping => grouping.team_result_summary,
);
export const selectMatchResultGrouping = makeGroupingSelector(grouping => grouping.match_result);
export const selectMatchHistoryLabels = makeGroupingSelector(grouping => grouping.match_history);
export const selectRecentStats = makeGroupingSelector(grouping => grouping.recent_stats);
export const selectRecentStatsCalculations = makeGroupingSelector(
  grouping => grouping.recent_stats?.calculations,
);
export const selectRecentStatsMainLabels = makeGroupingSelector(
  grouping => grouping.recent_stats?.items,
);
export const selectBasicLifetimeLabels = makeGroupingSelector(grouping => grouping.basic_lifetime);
export const selectMatchResultKey = makeGroupingSelector(grouping => grouping.match_history_result);
export const selectMatchResultHeading = makeGroupingSelector(
  grouping => grouping.match_result_heading,
);
