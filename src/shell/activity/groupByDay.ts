import {parseDate} from '#/core/time/dates';
import type {Activity} from './types';

/** Each value is also the message key of the section's title. */
export type Day = 'today' | 'yesterday' | 'earlier';

export interface DaySection {
  day: Day;
  /** The IDs of the activities. */
  data: string[];
}

/** Groups activities by day, without changing the order of the activities. */
export function groupByDay(activities: readonly Activity[], now: number): DaySection[] {
  const today = parseDate(now).startOf('day');
  const [yesterdayStart, todayStart, tomorrowStart] = [-1, 0, 1].map(days =>
    today.plus({days}).toMillis(),
  ) as [number, number, number];
  const getDay = (time: number): Day => {
    if (time < yesterdayStart || time >= tomorrowStart) return 'earlier';
    return time < todayStart ? 'yesterday' : 'today';
  };
  const sections = new Map<Day, DaySection>();
  for (const {id, created_at: time} of activities) {
    if (!time) continue;
    const day = getDay(time);
    const section = sections.get(day) ?? {day, data: []};
    section.data.push(id);
    sections.set(day, section);
  }
  return [...sections.values()];
}
