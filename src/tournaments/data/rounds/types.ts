import type {MatchState} from '#/matchmaking/data/match/types';
import type {MatchConfiguration, WithChampionshipId} from '../championship/types';

export interface RoundMatch {
  id: string;
  /** The position of the match in its round, starting at 1. */
  bracketPlacement?: number;
  totalFactions?: number;
  /** The actual match at this position of the round. Missing until the match has been created. */
  origin?: {id: string; state?: MatchState; schedule?: string} | null;
}

export interface GroupRound extends WithChampionshipId {
  /** Created by the app with `generateChampionshipGroupRoundId`. */
  id: string;
  number: number;
  group?: number;
  matches?: RoundMatch[] | null;
}

/** Match settings that apply to one round instead of the settings of the championship. */
export interface RoundConfiguration {
  group?: number;
  round?: number;
  matchConfiguration?: MatchConfiguration | null;
}

export interface RoundArgs extends WithChampionshipId {
  group: number;
  round: number;
}
