import type {GameModeType} from '#/games/data/modes/types';
import type {Faction, FactionKey, MatchState, Member} from '#/matchmaking/data/match/types';

/** A match as the list of one player's matches tells it. Times are ISO texts. */
export interface UserMatch {
  id: string;
  state: MatchState;
  status?: string;
  /** The player plays in it; others only watch or organise. */
  playing?: boolean;
  game?: string;
  entity?: {id: string} | null;
  teams?: Record<FactionKey, Pick<Faction, 'name'> & {roster?: Pick<Member, 'id'>[] | null}> | null;
  gameModeType?: GameModeType;
  /** By locale; "en" is always there. */
  gameModeLabel?: Record<string, string> | null;
  createdAt?: string;
  schedule?: string;
  /** Shown in place of a team's name. */
  title?: string;
}
