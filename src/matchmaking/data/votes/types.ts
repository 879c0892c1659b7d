import type {FactionKey} from '#/matchmaking/data/match/types';

export type VoteAction = 'pick' | 'drop';

export interface Candidate {
  status: 'open' | VoteAction;
  properties?: {name?: string; image_lg?: string} | null;
}

/** One step of a vote, such as who votes first, the map and the location. */
export interface VoteTicket {
  entity_type: string;
  entities: Candidate[];
}

/** The vote on the maps and locations of one match. */
export interface MatchDemocracy {
  match_id: string;
  /** When the turn's time is up, by the phone's clock. The service sends only what was left. */
  turnEnd?: number;
  vote_complete?: boolean;
  conditions?: {
    /** Which of the tickets is voted on. */
    ticket: number;
    round: number;
    action: VoteAction;
    turn_to_vote: FactionKey;
    /** Milliseconds. */
    time_left_to_vote?: number;
  } | null;
  tickets?: VoteTicket[] | null;
  /** Who may vote, by faction. */
  voters?: Record<FactionKey, string[] | null> | null;
}

export interface Vote {
  ticket: number;
  /** The candidate's place in the ticket's entities. */
  entity: number;
  round: number;
  action: VoteAction;
}
