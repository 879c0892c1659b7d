export const CompetitionMacroStatus = {
  Upcoming: 'upcoming',
  Ongoing: 'ongoing',
  Finished: 'finished',
  Cancelled: 'cancelled',
} as const;
export type CompetitionMacroStatus =
  (typeof CompetitionMacroStatus)[keyof typeof CompetitionMacroStatus];

const UPCOMING = ['created', 'signup', 'join', 'checkin', 'seeding', 'adjustment', 'scheduling'];

/** Whether a start lies ahead or behind. The status groups of the constants answer other questions. */
export function getMacroStatus(status?: string): CompetitionMacroStatus | undefined {
  if (!status) return undefined;
  if (status === 'finished' || status === 'paid') return 'finished';
  if (status === 'cancelled') return 'cancelled';
  return UPCOMING.includes(status) ? 'upcoming' : 'ongoing';
}
