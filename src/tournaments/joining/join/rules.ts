import {getOwn} from '#/core/records';
import {formatTimeParts} from '#/core/time/durations';
import {STATUS} from '#/tournaments/data/championship/constants/statuses';

/**
 * In tournaments of this game, a sheet explains the next steps after joining. Also, players can
 * select an existing team only if it has enough members.
 */
export const GUIDED_GAME = 'pubgmobile';

export const isOpenForJoining = (status?: string): boolean =>
  getOwn(STATUS, status)?.action === 'join';

/** Whether players can join now or will be able to once sign-ups open. */
export const canStillJoin = (status?: string): boolean =>
  status === 'created' || isOpenForJoining(status);

/** Creates the request parameters for joining alone: a team that consists only of the user. */
export const createSoloTeam = (userId: string) => ({
  teamId: userId,
  team: {leader: userId, roster: [userId], substitutes: [], teamId: userId},
});

type TimeLeft = [days: number, hours: number, minutes: number, seconds: number];

/** Formats a duration such as "01H 05M 09S". */
export function formatWaveCountdown(...[days, hours, minutes, seconds]: TimeLeft): string {
  const parts = [`${formatTimeParts(minutes)}M`, `${formatTimeParts(seconds)}S`];
  if (days + hours > 0) parts.unshift(`${formatTimeParts(hours)}H`);
  if (days > 0) parts.unshift(`${formatTimeParts(days)}D`);
  return parts.join(' ');
}

/** Formats a duration such as "2h 05m 09s". Returns undefined if it is 11 hours or longer. */
export function formatJoinCountdown(...timeLeft: TimeLeft): string | undefined {
  const [days, hours, minutes, seconds] = timeLeft;
  if (days > 0 || hours > 10 || !timeLeft.some(value => value > 0)) return undefined;
  return `${hours ? `${hours}h ` : ''}${formatTimeParts(minutes)}m ${formatTimeParts(seconds)}s`;
}
