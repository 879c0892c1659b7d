import type {MatchState} from '#/matchmaking/data/match/types';
import type {ByChampionship, MatchConfiguration} from '../championship/types';

export interface RoundMatch {
  id: string;
  /** Where it stands in its round, from 1. */
  bracketPlacement?: number;
  totalFactions?: number;
  /** The match that is played for it, once there is one. */
  origin?: {id: string; state?: MatchState; schedule?: string} | null;
}

/** A round of one group. */
export interface GroupRound extends ByChampionship {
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

export interface ByRound extends ByChampionship {
  group: number;
  round: number;
}
