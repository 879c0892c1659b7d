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

/** "1 day, 2 hours, 30 minutes". The phones' `Intl` joins no list, and an iPhone's converts units. */
export function formatDurationToHuman(minutes: number, intl: IntlShape): string {
  const duration = Duration.fromObject({minutes}).shiftTo('days', 'hours', 'minutes');
  return UNITS.filter(([unit]) => duration.get(unit))
    .map(([unit, text]) => intl.formatMessage(text, {number: duration.get(unit)}))
    .join(', ');
}

/** Disqualification has a ban for each of its reasons: the longest is told. */
export const formatQueueBanSettings = (settings: BanSetting | null | undefined, intl: IntlShape) =>
  Object.entries(settings ?? {}).flatMap(
    ([type, setting]: [string, BanSetting[keyof BanSetting]]) => {
      const label = getOwn(BAN_LABELS, type);
      const lengths = [setting].flat().flatMap(ban => (ban?.enabled ? (ban.banLength ?? 0) : []));
      if (!label || lengths.length === 0) return [];
      return {
        label: intl.formatMessage(label),
        value: formatDurationToHuman(Math.max(...lengths), intl),
      };
    },
  );

/** Who may queue. Every member has the role "member". */
export function formatJoinRoles(
  allowed: string[] | null | undefined,
  roles: HubRole[],
  intl: IntlShape,
): string {
  const names = (allowed ?? []).flatMap(id => roles.find(({guid}) => guid === id)?.name ?? []);
  return names.includes('member') ? intl.formatMessage(sharedMessages.any) : names.join(', ');
}
