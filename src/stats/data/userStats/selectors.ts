import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {
  selectGameGrouping,
  selectGameLabelMappings,
  selectTotalMatchesPlayedKey,
} from '../config/selectors';
import type {StatsSegment, UserInGame, WithGameId} from '../types';
import {generateLifetimeStatsId, makeUserStatsId} from './ids';

type UserMatchArgs = UserInGame & {matchId: string};
type UserSegmentArgs = UserInGame & {segmentId?: string};

const NO_SEGMENTS: NonNullable<StatsSegment['segments']> = {};

export const selectGameStats = (state: RootState) => state.userStats.entities;

export const selectUserGameStats = (state: RootState, args: UserInGame) =>
  getOwn(selectGameStats(state), makeUserStatsId(args));
export const selectGameStatsLifeTimeValues = (state: RootState, args: UserInGame) =>
  selectUserGameStats(state, args)?.lifetime;

export const selectUserGameStatsByMatch = (
  state: RootState,
  {matchId, gameId, userId}: UserMatchArgs,
) =>
  getOwn(
    selectGameStats(state),
    generateLifetimeStatsId({matchId, game: gameId, playerId: userId}),
  );
export const selectGameStatsLifeTimeValuesByMatch = (state: RootState, args: UserMatchArgs) =>
  selectUserGameStatsByMatch(state, args)?.lifetime;

/** Selects the number of matches, the win rate and the recent results, with their labels. */
export const selectUserGameStatsShortSummary = createStableSelector(
  [selectGameStatsLifeTimeValues, selectGameGrouping, selectGameLabelMappings],
  (lifetime, grouping, mapping) => {
    const statIds = [
      grouping?.user_total_matches_played,
      grouping?.user_win_rate,
      grouping?.user_recent_results,
    ];
    if (!lifetime || !mapping || !statIds.every(Boolean)) return undefined;
    return statIds.map(statId => ({
      label: getOwn(mapping, statId)?.label?.en,
      value: getOwn(lifetime, statId),
    }));
  },
);

export const selectGameSegments = (state: RootState, args: UserInGame) =>
  selectUserGameStats(state, args)?.segments;

export const selectGameModeSegments = createStableSelector(
  [selectGameSegments, (_: RootState, {mode}: {mode?: string}) => mode],
  (segments, mode) => segments?.filter(({_id}) => _id?.gameMode === mode),
);

/**
 * Selects the game modes for which the user has stats of one category, such as stats by map. The
 * service calls these categories "segments". The list can contain a mode several times.
 */
export const selectGameModeForSegments = createStableSelector(
  [selectGameSegments, (_: RootState, {segmentId}: UserSegmentArgs) => segmentId],
  (segments, segmentId) =>
    (segments ?? []).flatMap(({_id}) =>
      segmentId && _id?.segmentId === segmentId ? (_id.gameMode ?? []) : [],
    ),
);

/**
 * Selects a player's stats in one game mode, indexed by map. If several records match, uses the
 * last one.
 */
export function selectDefaultSegmentsByMode(
  state: RootState,
  args: UserSegmentArgs & {mode?: string},
) {
  const segments = selectGameSegments(state, args);
  if (!segments || !args.segmentId) return undefined;
  const matching = segments.filter(
    ({_id}) => _id?.segmentId === args.segmentId && _id?.gameMode === args.mode,
  );
  return matching.at(-1)?.segments ?? NO_SEGMENTS;
}

/** Selects how many matches a player has played. The service sends that number as a string. */
export const selectMatchCount = (state: RootState, {id, gameId}: WithGameId & {id?: string}) =>
  getOwn(
    selectGameStatsLifeTimeValues(state, {userId: id, gameId}),
    selectTotalMatchesPlayedKey(state, {gameId}),
  );

export function selectMatchCountNumber(state: RootState, args: WithGameId & {id?: string}) {
  const count = Number.parseInt(String(selectMatchCount(state, args)), 10);
  return Number.isNaN(count) ? undefined : count;
}

/**
 * Creates a selector for the number of matches that each user has played. The result is undefined
 * until the stats configuration is loaded, because only the configuration tells which stat contains
 * this number.
 */
export const makeSelectMatchCounts = () =>
  createStableSelector(
    [
      selectGameStats,
      selectTotalMatchesPlayedKey,
      (_: RootState, args: WithGameId & {ids: readonly string[]}) => args,
    ],
    (stats, matchCountId, {ids, gameId}) =>
      matchCountId
        ? ids.map(userId =>
            getOwn(getOwn(stats, makeUserStatsId({userId, gameId}))?.lifetime, matchCountId),
          )
        : undefined,
  );
