/*
 * Holds the rules for which leaderboard and season are selected, without any React state.
 * `useHubLeaderboard` starts from the initial selection, replaces it when the player picks
 * something, and derives its request parameters from the result. Options and selections share the
 * same string values, which is how the pickers find the label of the current choice.
 */
import type {IntlShape} from 'react-intl';
import {
  type EntityLeaderboards,
  LeaderboardStatus,
  LeaderboardType,
} from '#/hubs/data/leaderboards/types';
import {sharedMessages} from '#/l10n/sharedMessages';

/**
 * Shares the `leaderboard` field with event ids, and comparing with this value is what tells the
 * two apart.
 */
export const SEASON_ITEM_VALUE = 'season';
export const ALL_TIME_ITEM_VALUE = 'general';

export interface Option {
  value: string;
  label: string;
}

export interface LeaderboardSelection {
  /** `SEASON_ITEM_VALUE`, or the id of an event's leaderboard. */
  leaderboard: string;
  /** `ALL_TIME_ITEM_VALUE`, or the number of a season. */
  season?: string;
}

/** Returns the options of `LeaderboardPickers`. The latest season comes first. */
export function makeOptions(record: EntityLeaderboards | undefined, {formatMessage}: IntlShape) {
  // Adds the translated word for "ongoing" in brackets to the label. The option's value stays the
  // same, so a selection survives the end of an event.
  const addOngoingLabel = (label: string, isOngoing: boolean) =>
    isOngoing ? `${label} (${formatMessage(sharedMessages.ongoing)})` : label;
  const latestSeason = record?.latestLeaderboard?.season ?? 0;
  // Counts down to 1: a latest season of 5 gives 5, 4, 3, 2, 1, and 0 gives an empty list.
  const seasonNumbers = Array.from({length: latestSeason}, (_, index) => latestSeason - index);
  const leaderboards: Option[] = [
    {value: SEASON_ITEM_VALUE, label: formatMessage(sharedMessages.season)},
    ...(record?.eventLeaderboards ?? []).map(({id = '', leaderboard_name: name, status}) => ({
      value: id,
      label: addOngoingLabel(name ?? '', status === LeaderboardStatus.Ongoing),
    })),
  ];
  // Has one entry more than there are seasons, because all time comes first.
  const seasons: Option[] = [
    {value: ALL_TIME_ITEM_VALUE, label: formatMessage(sharedMessages.allTime)},
    ...seasonNumbers.map(number => ({
      value: String(number),
      label: addOngoingLabel(
        formatMessage(sharedMessages.season__, {number}),
        number === record?.currentLeaderboard?.season,
      ),
    })),
  ];
  return {leaderboards, seasons};
}

/**
 * Returns undefined if no season is running or if its number exceeds the latest season, since
 * `makeOptions` would have no entry to show for it.
 */
function getCurrentSeason({currentLeaderboard, latestLeaderboard}: EntityLeaderboards) {
  const season = currentLeaderboard?.season;
  return season && season <= (latestLeaderboard?.season ?? 0) ? String(season) : undefined;
}

/**
 * Selects the leaderboard of an ongoing event. If no event is ongoing, selects the current season
 * or, between seasons, the all-time leaderboard.
 */
export function getInitialSelection(record: EntityLeaderboards = {}): LeaderboardSelection {
  const event = record.eventLeaderboards?.find(({status}) => status === LeaderboardStatus.Ongoing);
  // Before the record is loaded, this path yields the season leaderboard with all time.
  return event ? {leaderboard: event.id} : chooseLeaderboard(record, SEASON_ITEM_VALUE);
}

/**
 * Looks for a season in three steps: the running one, the one selected before, then all time.
 * Switching to another leaderboard during season 5 therefore selects season 5, even if the player
 * had picked season 2.
 */
export const chooseLeaderboard = (
  record: EntityLeaderboards,
  leaderboard: string,
  previousSelection?: LeaderboardSelection,
): LeaderboardSelection => ({
  leaderboard,
  season: getCurrentSeason(record) ?? previousSelection?.season ?? ALL_TIME_ITEM_VALUE,
});

/**
 * An initially selected event has no season and adds no parameters. The hook also calls this
 * directly for the player's own ranking.
 */
export function getSeasonQuery({season}: LeaderboardSelection) {
  if (!season) return {};
  return season === ALL_TIME_ITEM_VALUE
    ? {leaderboardType: LeaderboardType.HubGeneral}
    : {leaderboardType: LeaderboardType.HubSeason, season: Number(season)};
}

/**
 * Sends either season parameters or a leaderboard id, never both.
 */
export const getRankingsQuery = (selection: LeaderboardSelection) =>
  selection.leaderboard === SEASON_ITEM_VALUE
    ? getSeasonQuery(selection)
    : {leaderboardId: selection.leaderboard};
