import type {FactionKey} from '#/matchmaking/data/match/types';

export type VoteAction = 'pick' | 'drop';

export interface Candidate {
  status: 'open' | VoteAction;
  properties?: {name?: string; image_lg?: string} | null;
}

/**
 * One step of a vote. For example, one step decides who votes first, and another one decides on the
 * map.
 */
export interface VoteTicket {
  entity_type: string;
  entities: Candidate[];
}

/** The vote on the maps and locations of a match. */
export interface MatchDemocracy {
  match_id: string;
  /**
   * When the turn ends according to the phone's clock. The app calculates this from the remaining
   * time that the service sends.
   */
  turnEnd?: number;
  vote_complete?: boolean;
  conditions?: {
    /** The index of the current ticket in `tickets`. */
    ticket: number;
    round: number;
    action: VoteAction;
    turn_to_vote: FactionKey;
    /** In milliseconds. */
    time_left_to_vote?: number;
  } | null;
  tickets?: VoteTicket[] | null;
  /** The ids of the users who can vote, by faction. */
  voters?: Record<FactionKey, string[] | null> | null;
}

export interface Vote {
  ticket: number;
  /** The index of the candidate in the ticket's `entities`. */
  entity: number;
  round: number;
  action: VoteAction;
}
