import type {WithChampionshipId} from '../championship/types';

/** The queue in which players without a team are put together. */
export interface JoinQueue extends WithChampionshipId {
  queueOpen?: boolean;
  /** When they next are. */
  nextMatchingWave?: string | number;
}

export interface JoinQueueEntry extends WithChampionshipId {
  id: string;
  /** Who has queued together. */
  users?: string[] | null;
  /** The team that is proposed to them now. */
  queueMatchId?: string | null;
}

export interface JoinQueueOutcome extends WithChampionshipId {
  /** Of the proposal, where it is named. */
  id?: string | null;
  /** By user id: true has accepted, false has declined, anything else has yet to answer. */
  usersResponse?: Record<string, boolean | null> | null;
  /** Everybody has accepted. */
  matchAccepted?: boolean;
}

/** A team that the queue proposes to its members. */
export interface JoinQueueMatch extends JoinQueueOutcome {
  id: string;
  championshipName?: string;
  /** In epoch milliseconds, by the server's clock. */
  queueMatchTimeOut?: number;
}

export interface QueueMatchRef extends WithChampionshipId {
  queueMatchId: string;
}
