import {getOwn} from '#/core/records';
import {STATUS} from '#/tournaments/data/championship/constants/statuses';

export const takesJoins = (status?: string): boolean => getOwn(STATUS, status)?.action === 'join';

/** What somebody joins with who comes alone. */
export const onePlayerTeam = (userId: string) => ({
  teamId: userId,
  team: {leader: userId, roster: [userId], substitutes: [], teamId: userId},
});

type Left = [days: number, hours: number, minutes: number, seconds: number];

const pad = (part: number) => String(Math.max(part, 0)).padStart(2, '0');

/** 01H 05M 09S */
export const waveText = (...[days, hours, minutes, seconds]: Left): string =>
  `${days > 0 ? `${pad(days)}D ` : ''}${days + hours > 0 ? `${pad(hours)}H ` : ''}${pad(minutes)}M ${pad(seconds)}S`;

/** 2h 05m 09s, in the last eleven hours only. */
export function closingText(...left: Left): string | undefined {
  const [days, hours, minutes, seconds] = left;
  if (days > 0 || hours > 10 || !left.some(part => part > 0)) return undefined;
  return `${hours ? `${hours}h ` : ''}${pad(minutes)}m ${pad(seconds)}s`;
}
