import {Duration} from 'luxon';
import type {IntlShape} from 'react-intl';
import {getOwn} from '#/core/records';
import type {HubRole} from '#/hubs/data/hub/types';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {BanSetting} from '#/matchmaking/data/queues/types';

const BAN_LABELS = {
  leaver: sharedMessages.leaver,
  noAccept: sharedMessages.didntAcceptMatch,
  noPick: sharedMessages.captainDidntPickPlayers,
  noShow: sharedMessages.didntConnect,
  noVoting: sharedMessages.didntVote,
  disqualified: sharedMessages.disqualifiedDesc,
};

export const CAPTAIN_SELECTIONS = {
  roleBased: sharedMessages.roleBased,
  random: sharedMessages.random,
  ranking: sharedMessages.leaderboardBased,
  elo: sharedMessages.eloBased,
};

const UNITS = [
  ['days', sharedMessages.dayCount],
  ['hours', sharedMessages.hourCount],
  ['minutes', sharedMessages.minuteCount],
] as const;

/**
 * Returns, for example, "1 day, 2 hours, 30 minutes". This function can't use `Intl`, because
 * phones don't support `Intl.ListFormat`, and iPhones would convert the numbers to other units.
 */
export function formatDurationToHuman(minutes: number, intl: IntlShape): string {
  const duration = Duration.fromObject({minutes}).shiftTo('days', 'hours', 'minutes');
  return UNITS.filter(([unit]) => duration.get(unit))
    .map(([unit, text]) => intl.formatMessage(text, {number: duration.get(unit)}))
    .join(', ');
}

/**
 * Lists the offenses for which players are banned, such as leaving a match, and the length of each
 * ban. A disqualification can lead to several bans, so the longest one is shown.
 */
export const formatQueueBanSettings = (settings: BanSetting | null | undefined, intl: IntlShape) =>
  Object.entries(settings ?? {}).flatMap(
    ([type, setting]: [string, BanSetting[keyof BanSetting]]) => {
      const label = getOwn(BAN_LABELS, type);
      const enabledBans = [setting].flat().filter(ban => ban?.enabled);
      if (!label || enabledBans.length === 0) return [];
      const lengths = enabledBans.map(ban => ban?.banLength ?? 0);
      return {
        label: intl.formatMessage(label),
        value: formatDurationToHuman(Math.max(...lengths), intl),
      };
    },
  );

/**
 * Returns the names of the roles that can join a queue. If "member" is one of them, returns "Any",
 * because every member of the hub has that role.
 */
export function formatJoinRoles(
  allowed: string[] | null | undefined,
  roles: HubRole[],
  intl: IntlShape,
): string {
  const names = (allowed ?? []).flatMap(id => roles.find(({guid}) => guid === id)?.name ?? []);
  return names.includes('member') ? intl.formatMessage(sharedMessages.any) : names.join(', ');
}
