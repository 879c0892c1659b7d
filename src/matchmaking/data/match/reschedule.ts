import type {ReSchedule} from './types';

const MINUTE_MS = 60_000;
const ms = (time?: string): number => Date.parse(time ?? '');

/** Until when the players can answer: the match can't be moved in the minute before it begins. */
export function answerEnd({original, propose, counterPropose, endTime}: ReSchedule): number {
  const latest = ms(original) - MINUTE_MS;
  if (!endTime) return latest;
  const proposal = counterPropose ?? propose;
  return Math.min(latest, ms(endTime), ...(proposal ? [ms(proposal)] : []));
}

/** The deadline as it is shown: one minute before a proposal that lies before the match. */
export function shownDeadline(reSchedule: ReSchedule): string | undefined {
  const {original, propose, counterPropose, endTime} = reSchedule;
  let end = ms(original) - MINUTE_MS;
  const proposal = ms(counterPropose ?? propose);
  if (proposal < end) end = proposal - MINUTE_MS;
  if (endTime) end = Math.min(end, ms(endTime));
  return Number.isNaN(end) ? undefined : new Date(end).toISOString();
}
