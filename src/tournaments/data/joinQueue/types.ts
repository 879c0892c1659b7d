import type {WithChampionshipId} from '../championship/types';

/** The queue in which players without a team are grouped into new teams. */
export interface JoinQueue extends WithChampionshipId {
  queueOpen?: boolean;
  /** When the next teams are formed. */
  nextMatchingWave?: string | number;
}

export interface JoinQueueEntry extends WithChampionshipId {
  id: string;
  /** The players who joined the queue together. */
  users?: string[] | null;
  /** The ID of the team that is currently proposed to these players. */
  queueMatchId?: string | null;
}

export interface JoinQueueOutcome extends WithChampionshipId {
  /** The ID of the proposal. Events about an outcome can lack this field. */
  id?: string | null;
  /** The replies by user ID: true for accepted, false for declined, and null for no reply yet. */
  usersResponse?: Record<string, boolean | null> | null;
  /** Whether all players have accepted. */
  matchAccepted?: boolean;
}

/**
 * A new team that the queue proposes to some of the waiting players. All of them must accept it.
 */
export interface JoinQueueMatch extends JoinQueueOutcome {
  id: string;
  championshipName?: string;
  /** The deadline for replies in epoch milliseconds, according to the server's clock. */
  queueMatchTimeOut?: number;
}

export interface QueueMatchRef extends WithChampionshipId {
  queueMatchId: string;
}
