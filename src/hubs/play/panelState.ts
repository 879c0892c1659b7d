/*
 * Reduces the facts about a queue and its player to a single panel state; the first rule that
 * applies wins.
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

export interface PanelFacts {
  isOpen?: boolean;
  /** Of the player's live match in this hub. */
  matchState?: string;
  checkedIn?: boolean;
  isQueueing?: boolean;
  isCoolingDown?: boolean;
}

/**
 * A missing `isOpen` counts as closed. In an open queue, a player who is both queueing and cooling
 * down gets `FINDING_MATCH`.
 */
export function choosePanelState(facts: PanelFacts): PanelState {
  if (!facts.isOpen) return 'QUEUE_CLOSED';
  if (facts.matchState === MatchState.CheckIn)
    return facts.checkedIn ? 'MATCH_ACCEPTED' : 'ACCEPT_MATCH';
  if (facts.matchState) return 'MATCHROOM';
  if (facts.isQueueing) return 'FINDING_MATCH';
  return facts.isCoolingDown ? 'QUEUE_COOLDOWN' : 'PLAY';
}
