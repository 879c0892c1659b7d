/*
 * Picks one panel state from conditions that can hold at the same time, so the order of the checks
 * sets the priority.
 */
import {MatchState} from '#/matchmaking/data/match/types';

export type PanelState =
  | 'QUEUE_CLOSED'
  | 'ACCEPT_MATCH'
  | 'MATCH_ACCEPTED'
  | 'MATCHROOM'
  | 'FINDING_MATCH'
  | 'PLAY'
  | 'QUEUE_COOLDOWN';

export interface PanelConditions {
  isOpen?: boolean;
  /** The state of the player's live match in this hub. */
  matchState?: string;
  checkedIn?: boolean;
  isQueueing?: boolean;
  isCoolingDown?: boolean;
}

export function getPanelState(conditions: PanelConditions): PanelState {
  if (!conditions.isOpen) return 'QUEUE_CLOSED';
  if (conditions.matchState === MatchState.CheckIn)
    return conditions.checkedIn ? 'MATCH_ACCEPTED' : 'ACCEPT_MATCH';
  // Reached by any live match past check-in. It comes before `isQueueing`, so a player with both
  // sees the match.
  if (conditions.matchState) return 'MATCHROOM';
  if (conditions.isQueueing) return 'FINDING_MATCH';
  return conditions.isCoolingDown ? 'QUEUE_COOLDOWN' : 'PLAY';
}
