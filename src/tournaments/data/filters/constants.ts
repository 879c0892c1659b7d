/** The statuses by which tournaments can be filtered. Each is also the message key of its label. */
export const TOURNAMENT_STATUSES = ['upcoming', 'ongoing', 'finished'] as const;
export type TournamentStatus = (typeof TOURNAMENT_STATUSES)[number];
