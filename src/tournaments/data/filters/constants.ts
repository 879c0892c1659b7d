/** What the tournament search can be asked for. Each is also the key of its chip's text. */
export const TOURNAMENT_STATUSES = ['upcoming', 'ongoing', 'finished'] as const;
export type TournamentStatus = (typeof TOURNAMENT_STATUSES)[number];
