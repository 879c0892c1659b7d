import type {GameModeRecord} from '#/games/data/modes/types';
import {getLocalizedText} from '#/l10n/getLocalizedText';
import type {TournamentStatus} from '#/tournaments/data/filters/constants';
import type {TournamentsFilter as Filter} from '#/tournaments/data/filters/types';

/** The region and skill level of a player's account in one game. */
export interface PlayerInGame {
  region?: string;
  skill?: number;
}

export const isFilterForGame = (filter: Filter | undefined, gameId: string): filter is Filter =>
  filter?.game?.length === 1 && filter.game[0] === gameId;

/** Sets the player's region and skill level in a filter. Everything else stays unchanged. */
export function applyPlayerInfo(
  {region: _, skill: __, ...choices}: Filter,
  {region, skill}: PlayerInGame,
): Filter {
  return {...choices, ...(region && {region: [region]}), ...(skill ? {skill} : undefined)};
}

export const makeDefaultFilter = (gameId: string, player: PlayerInGame): Filter =>
  applyPlayerInfo(
    {
      game: [gameId],
      status: ['upcoming'],
      sort: {type: 'starting', sortDescending: false},
      joinableOnly: true,
      organizer: {partner: true},
      gameMode: [],
    },
    player,
  );

const toggleItem = <T>(list: T[], item: T) =>
  list.includes(item) ? list.filter(other => other !== item) : [...list, item];

/**
 * Sets the status in a filter. Upcoming tournaments are sorted from earliest to latest, all others
 * from latest to earliest.
 */
const applyStatus = (filter: Filter, status?: TournamentStatus[]): Filter => ({
  ...filter,
  status,
  sort: {...filter.sort, sortDescending: status?.join() !== 'upcoming'},
});

export const toggleStatus = (filter: Filter, status: TournamentStatus) =>
  applyStatus(filter, filter.status && toggleItem(filter.status, status));

export const toggleGameMode = (filter: Filter, mode: string): Filter => ({
  ...filter,
  gameMode: toggleItem(filter.gameMode ?? [], mode),
});

export const countActiveFilters = ({status, gameMode}: Filter): number =>
  [status, gameMode].filter(list => list?.length).length;

/** Returns the labels of the game modes, because the search expects labels instead of ids. */
export const listGameModes = (modes: readonly GameModeRecord[], locale: string): string[] =>
  [...new Set(modes.map(({overview}) => getLocalizedText(overview?.label, locale)))]
    .filter(Boolean)
    .sort();

/** The choices in the sheet of `FilterModal`. Without `join`, any way of joining is allowed. */
export interface FilterChoices {
  status: TournamentStatus;
  join?: 'public' | 'invite';
  joinableOnly: boolean;
}

export const getChoices = ({status, join, joinableOnly = true}: Filter): FilterChoices => ({
  status: status?.[0] ?? 'upcoming',
  join,
  joinableOnly,
});

export const applyChoices = (filter: Filter, {status, ...rest}: FilterChoices): Filter => ({
  ...applyStatus(filter, [status]),
  ...rest,
});
