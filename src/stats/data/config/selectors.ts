import {weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {makeGameFieldSelector} from '#/games/data/config/selectors';
import type {MediaValue, StatsConfig, WithGameId} from '../types';
import {isMediaLabel} from './media';

export const selectGameStatsConfig = (state: RootState) => state.gameStatsConfig.entities;

const findConfig = (state: RootState, gameId?: string) =>
  getOwn(selectGameStatsConfig(state), gameId);
const ofConfig = makeGameFieldSelector(findConfig);
const ofGrouping = makeGameFieldSelector((state, gameId) => findConfig(state, gameId)?.grouping);

// What stats are called

export const selectGameLabelMappings = ofConfig(config => config.mapping);

const selectStat = (state: RootState, game: WithGameId, statId?: string) =>
  getOwn(selectGameLabelMappings(state, game), statId);

export const selectStatLabel = (state: RootState, args: WithGameId & {statId?: string}) =>
  selectStat(state, args, args.statId)?.label?.en;
export const selectMatchPreferencesTitle = (state: RootState, args: WithGameId & {key?: string}) =>
  selectStat(state, args, args.key)?.label?.en;
export const selectMapPreferences = (
  state: RootState,
  args: WithGameId & {key?: string; mapId?: string},
) => getOwn(selectStat(state, args, args.key)?.values, args.mapId);

/** The values of every stat that has pictures. */
export const selectAllMatchImages = ofConfig(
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
export const selectMatchPrefsImages = (state: RootState, game: WithGameId) =>
  getOwn(selectAllMatchImages(state, game), selectMatchPrefsLabels(state, game)?.key);

// Where they are shown

export const selectGameGrouping = ofConfig(config => config.grouping);
export const selectGameMainStatsLabels = ofGrouping(groups => groups.main_stats);
export const selectStatsPrefsKeys = ofGrouping(groups => groups.performance_by_match);
export const selectStatsAvgPrefsKeys = ofGrouping(groups => groups.performance);
export const selectMatchPrefsOverviewLabels = ofGrouping(groups => groups.match_pref_overview);
export const selectMatchPrefsLabels = ofGrouping(groups => groups.match_pref);
export const selectTotalMatchesPlayedKey = ofGrouping(groups => groups.user_total_matches_played);
export const selectWinRateKey = ofGrouping(groups => groups.user_win_rate);
export const selectRecentResultsKey = ofGrouping(groups => groups.user_recent_results);
export const selectTeamResultSummary = ofGrouping(groups => groups.team_result_summary);
export const selectMatchResultGrouping = ofGrouping(groups => groups.match_result);
export const selectMatchHistoryLabels = ofGrouping(groups => groups.match_history);
export const selectRecentStats = ofGrouping(groups => groups.recent_stats);
export const selectRecentStatsCalculations = ofGrouping(
  groups => groups.recent_stats?.calculations,
);
export const selectRecentStatsMainLabels = ofGrouping(groups => groups.recent_stats?.items);
export const selectBasicLifetimeLabels = ofGrouping(groups => groups.basic_lifetime);
export const selectMatchResultKey = ofGrouping(groups => groups.match_history_result);
export const selectMatchResultHeading = ofGrouping(groups => groups.match_result_heading);
