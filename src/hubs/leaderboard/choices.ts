/*
 * Turns a hub's leaderboard record into picker options, a selection and the query parameters for
 * that selection. A selection is plain data: the pure functions here take the record and the
 * earlier choice as arguments and return a new object. Seasons travel as strings in options and
 * selections and become numbers again only in the query.
 */
import type {IntlShape} from 'react-intl';
import {
  type EntityLeaderboards,
  LeaderboardStatus,
  LeaderboardType,
} from '#/hubs/data/leaderboards/types';
import {sharedMessages} from '#/l10n/sharedMessages';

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

/**
 * Both lists begin with a fixed entry, so they are never empty, even before the record is loaded.
 */
export function makeOptions(record: EntityLeaderboards | undefined, {formatMessage}: IntlShape) {
  const marked = (label: string, isOngoing: boolean) =>
    isOngoing ? `${label} (${formatMessage(sharedMessages.ongoing)})` : label;
  // Seasons are counted down from the latest: 3 gives 3, 2, 1. Without a latest season, only the
  // all-time entry remains.
  const latest = record?.latestLeaderboard?.season ?? 0;
  const leaderboards: Option[] = [
    {value: SEASON_ITEM_VALUE, label: formatMessage(sharedMessages.season)},
    ...(record?.eventLeaderboards ?? []).map(({id = '', leaderboard_name: name, status}) => ({
      value: id,
      label: marked(name ?? '', status === LeaderboardStatus.Ongoing),
    })),
  ];
  const seasons: Option[] = [
    {value: ALL_TIME_ITEM_VALUE, label: formatMessage(sharedMessages.allTime)},
    ...Array.from({length: latest}, (_, index) => latest - index).map(number => ({
      value: String(number),
      label: marked(
        formatMessage(sharedMessages.season__, {number}),
        number === record?.currentLeaderboard?.season,
      ),
    })),
  ];
  return {leaderboards, seasons};
}

/**
 * A season above the latest one has no option in the picker, so it is ignored: current 4 with
 * latest 3 gives undefined.
 */
function currentSeason({currentLeaderboard, latestLeaderboard}: EntityLeaderboards) {
  const season = currentLeaderboard?.season;
  return season && season <= (latestLeaderboard?.season ?? 0) ? String(season) : undefined;
}

/** An event that is under way, else the season that is, else all time. */
export function getInitialChoice(record: EntityLeaderboards = {}): LeaderboardSelection {
  // The first ongoing event wins. Its selection has no season, so `seasonQuery` returns an empty
  // object for it.
  const event = record.eventLeaderboards?.find(({status}) => status === LeaderboardStatus.Ongoing);
  return event ? {leaderboard: event.id} : chooseLeaderboard(record, SEASON_ITEM_VALUE);
}

/**
 * The running season replaces an earlier choice. If `before` holds season 2 and season 3 is
 * running, the result is 3; with no running season, it stays 2.
 */
export const chooseLeaderboard = (
  record: EntityLeaderboards,
  leaderboard: string,
  before?: LeaderboardSelection,
): LeaderboardSelection => ({
  leaderboard,
  season: currentSeason(record) ?? before?.season ?? ALL_TIME_ITEM_VALUE,
});

/**
 * Season '3' becomes the hub's season type with the number 3, while all time needs only its type.
 */
export function seasonQuery({season}: LeaderboardSelection) {
  if (!season) return {};
  return season === ALL_TIME_ITEM_VALUE
    ? {leaderboardType: LeaderboardType.HubGeneral}
    : {leaderboardType: LeaderboardType.HubSeason, season: Number(season)};
}

/**
 * An event is identified by its id alone, so a season that the choice still carries is left out.
 */
export const rankingsQuery = (choice: LeaderboardSelection) =>
  choice.leaderboard === SEASON_ITEM_VALUE
    ? seasonQuery(choice)
    : {leaderboardId: choice.leaderboard};
