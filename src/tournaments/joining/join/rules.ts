import {getOwn} from '#/core/records';
import {formatTimeParts} from '#/core/time/durations';
import {STATUS} from '#/tournaments/data/championship/constants/statuses';

export const isOpenForJoining = (status?: string): boolean =>
  getOwn(STATUS, status)?.action === 'join';

/** Whether anybody can still do something for a place, be it only once the sign-ups open. */
export const canStillJoin = (status?: string): boolean =>
  status === 'created' || isOpenForJoining(status);

/** What somebody joins with who comes alone. */
export const createSoloTeam = (userId: string) => ({
  teamId: userId,
  team: {leader: userId, roster: [userId], substitutes: [], teamId: userId},
});

type TimeLeft = [days: number, hours: number, minutes: number, seconds: number];

/** 01H 05M 09S */
export const formatWaveCountdown = (...[days, hours, minutes, seconds]: TimeLeft): string =>
  `${days > 0 ? `${formatTimeParts(days)}D ` : ''}${days + hours > 0 ? `${formatTimeParts(hours)}H ` : ''}${formatTimeParts(minutes)}M ${formatTimeParts(seconds)}S`;

/** 2h 05m 09s, in the last eleven hours only. */
export function formatJoinCountdown(...timeLeft: TimeLeft): string | undefined {
  const [days, hours, minutes, seconds] = timeLeft;
  if (days > 0 || hours > 10 || !timeLeft.some(value => value > 0)) return undefined;
  return `${hours ? `${hours}h ` : ''}${formatTimeParts(minutes)}m ${formatTimeParts(seconds)}s`;
}
