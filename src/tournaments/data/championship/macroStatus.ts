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
 * Groups statuses by whether the tournament has started, unlike `GROUP_STATUS` and `stateGroups`,
 * which count some earlier statuses as ongoing.
 */
export function getMacroStatus(status?: string): CompetitionMacroStatus | undefined {
  if (!status) return undefined;
  if (status === 'finished' || status === 'paid') return 'finished';
  if (status === 'cancelled') return 'cancelled';
  return UPCOMING.includes(status) ? 'upcoming' : 'ongoing';
}
