import type {ReSchedule} from './types';

const MINUTE_MS = 60_000;
const parseTime = (time?: string): number => Date.parse(time ?? '');

/**
 * Returns the deadline for answering a proposal to reschedule a match. A match can't be moved in
 * the last minute before its original start.
 */
export function getResponseDeadline({
  original,
  propose,
  counterPropose,
  endTime,
}: ReSchedule): number {
  const latestDeadline = parseTime(original) - MINUTE_MS;
  if (!endTime) return latestDeadline;
  const proposal = counterPropose ?? propose;
  return Math.min(latestDeadline, parseTime(endTime), ...(proposal ? [parseTime(proposal)] : []));
}

/**
 * Returns the response deadline that is shown to players. If the proposed start is earlier than the
 * original one, the deadline is one minute before the proposed start.
 */
export function getDisplayedDeadline(reSchedule: ReSchedule): string | undefined {
  const {original, propose, counterPropose, endTime} = reSchedule;
  let deadline = parseTime(original) - MINUTE_MS;
  const proposal = parseTime(counterPropose ?? propose);
  if (proposal < deadline) deadline = proposal - MINUTE_MS;
  if (endTime) deadline = Math.min(deadline, parseTime(endTime));
  return Number.isNaN(deadline) ? undefined : new Date(deadline).toISOString();
}
