import type {ReSchedule} from './types';

const MINUTE_MS = 60_000;
const parseTime = (time?: string): number => Date.parse(time ?? '');

/**
 * Returns until when players can answer a proposal to reschedule. A match can't be moved in the
 * last minute before its original start.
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
 * Returns the deadline that players see. If the proposed time is earlier than the original one,
 * this is one minute before the proposed time.
 */
export function getDisplayedDeadline(reSchedule: ReSchedule): string | undefined {
  const {original, propose, counterPropose, endTime} = reSchedule;
  let deadline = parseTime(original) - MINUTE_MS;
  const proposal = parseTime(counterPropose ?? propose);
  if (proposal < deadline) deadline = proposal - MINUTE_MS;
  if (endTime) deadline = Math.min(deadline, parseTime(endTime));
  return Number.isNaN(deadline) ? undefined : new Date(deadline).toISOString();
}
