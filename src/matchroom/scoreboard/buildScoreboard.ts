import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {isMediaLabel} from '#/stats/data/config/media';
import {selectGameStatsConfig} from '#/stats/data/config/selectors';
import {
  selectMatchInSeriesStats,
  selectMatchInSeriesStatsInSet,
} from '#/stats/data/matchStats/selectors';
import type {
  PlayerRoundStats,
  RoundStats,
  StatDescription,
  StatsConfig,
  StatValue,
} from '#/stats/data/types';

export interface Cell {
  type: 'text' | 'media';
  /** The text, or the URL of the image if the type is "media". */
  value: StatValue;
  rawData: StatValue;
}

export interface PlayerRow {
  id?: string;
  nickname?: string;
  /** One cell for each column. A cell is undefined if the player has no value for the column. */
  cells: (Cell | undefined)[];
}

export interface Scoreboard {
  /** Two stats can have the same title, so only `statId` identifies a column. */
  columns: {statId: string; title: string}[];
  teams: {id: string; players: PlayerRow[]}[];
}

/** Sorts the players by a stat, best first. Players without a comparable value come last. */
export function sortTeamStats(players: PlayerRoundStats[], statId = '', type?: string) {
  const getSortValue = (player: PlayerRoundStats): number | string | undefined => {
    const text = String(getOwn(player, statId) ?? '');
    if (type !== 'integer' && type !== 'float') return text || undefined;
    const number = type === 'integer' ? Number.parseInt(text, 10) : Number.parseFloat(text);
    return Number.isNaN(number) ? undefined : number;
  };
  return [...players].sort((first, second) => {
    const [a, b] = [getSortValue(first), getSortValue(second)];
    if (a === b) return 0;
    return b === undefined || (a !== undefined && a > b) ? -1 : 1;
  });
}

/** Creates a table cell. The game's configuration can replace a value with an image or a label. */
function createCell(
  rawData: StatValue | undefined | null,
  stat?: StatDescription,
): Cell | undefined {
  if (rawData === undefined || rawData === null) return undefined;
  const valueDescription = isMediaLabel(stat?.values)
    ? getOwn(stat.values, String(rawData))
    : undefined;
  if (valueDescription?.image_url_small)
    return {type: 'media', value: valueDescription.image_url_small, rawData};
  return {type: 'text', value: valueDescription?.label?.en ?? rawData, rawData};
}

/**
 * Creates the table of players and their stats in one round. Returns undefined if the game's
 * configuration doesn't describe the whole table.
 */
export function buildScoreboard(round?: RoundStats, config?: StatsConfig): Scoreboard | undefined {
  const {mapping: statDescriptions, grouping} = config ?? {};
  const {items: mainStatIds, sortKey, aux_keys: extraStatIdsByField} = grouping?.match_result ?? {};
  if (!round?.teams || !statDescriptions) return undefined;
  if (!mainStatIds || !sortKey || !grouping?.team_result_summary) return undefined;

  const extraStatIds = Object.entries(extraStatIdsByField ?? {}).flatMap(
    ([field, byValue]) => getOwn(byValue, String(getOwn(round, field))) ?? [],
  );
  const statIds = [...new Set([...mainStatIds, ...extraStatIds])];
  return {
    columns: statIds.map(statId => ({
      statId,
      title: getOwn(statDescriptions, statId)?.label?.en ?? statId,
    })),
    teams: round.teams.map(({teamId, players}) => {
      const playersWithStats = (players ?? []).filter(
        player => Object.keys(player ?? {}).length > 0,
      );
      return {
        id: teamId,
        players: sortTeamStats(playersWithStats, mainStatIds[0], sortKey.type).map(player => ({
          id: player.playerId,
          nickname: player.nickname,
          cells: statIds.map(statId =>
            createCell(getOwn(player, statId), getOwn(statDescriptions, statId)),
          ),
        })),
      };
    }),
  };
}

/** Both `round` and `set` start at 0. */
export interface RoundRef {
  matchId: string;
  round: number;
  set?: number;
}

/** Adds 1 if there are sets, because the numbers of rounds and sets in the stats start at 1. */
const selectRound = (state: RootState, {matchId, round, set}: RoundRef) =>
  set === undefined
    ? selectMatchInSeriesStats(state, {matchId, bestOfIndex: round})
    : selectMatchInSeriesStatsInSet(state, {
        matchId,
        round: String(round + 1),
        set: String(set + 1),
      });

export const selectTeamScoreboards = createSelector(
  [selectRound, selectGameStatsConfig],
  (round, configs) => buildScoreboard(round, getOwn(configs, round?.game)),
);
