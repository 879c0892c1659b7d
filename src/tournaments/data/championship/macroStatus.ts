export const CompetitionMacroStatus = {
  Upcoming: 'upcoming',
  Ongoing: 'ongoing',
  Finished: 'finished',
  Cancelled: 'cancelled',
} as const;
export type CompetitionMacroStatus =
  (typeof CompetitionMacroStatus)[keyof typeof CompetitionMacroStatus];

const UPCOMING = ['created', 'signup', 'join', 'checkin', 'seeding', 'adjustment', 'scheduling'];

/**
 * Returns the phase of a tournament. All statuses before the first match count as upcoming here. In
 * `GROUP_STATUS` and `stateGroups`, some of them already count as ongoing.
 */
export function getMacroStatus(status?: string): CompetitionMacroStatus | undefined {
  if (!status) return undefined;
  if (status === 'finished' || status === 'paid') return 'finished';
  if (status === 'cancelled') return 'cancelled';
  return UPCOMING.includes(status) ? 'upcoming' : 'ongoing';
}
