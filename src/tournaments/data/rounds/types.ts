import type {MatchState} from '#/matchmaking/data/match/types';
import type {MatchConfiguration, WithChampionshipId} from '../championship/types';

export interface RoundMatch {
  id: string;
  /** Where it stands in its round, from 1. */
  bracketPlacement?: number;
  totalFactions?: number;
  /** The match that is played for it, once there is one. */
  origin?: {id: string; state?: MatchState; schedule?: string} | null;
}

/** A round of one group. */
export interface GroupRound extends WithChampionshipId {
  /** Made by `generateChampionshipGroupRoundId`. */
  id: string;
  number: number;
  group?: number;
  matches?: RoundMatch[] | null;
}

/** How one round is played, where that differs from the rest of the championship. */
export interface RoundConfiguration {
  group?: number;
  round?: number;
  matchConfiguration?: MatchConfiguration | null;
}

export interface RoundArgs extends WithChampionshipId {
  group: number;
  round: number;
}
