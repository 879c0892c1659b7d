import type {GameModeType} from '#/games/data/modes/types';
import type {Faction, FactionKey, MatchState, Member} from '#/matchmaking/data/match/types';

/** A match in a player's list. It contains fewer fields than `Match`. Times are ISO strings. */
export interface UserMatch {
  id: string;
  state: MatchState;
  status?: string;
  /** Whether the user plays in the match. Otherwise, the user only watches or organizes it. */
  playing?: boolean;
  game?: string;
  entity?: {id: string} | null;
  teams?: Record<FactionKey, Pick<Faction, 'name'> & {roster?: Pick<Member, 'id'>[] | null}> | null;
  gameModeType?: GameModeType;
  /** The text for each locale. "en" always exists. */
  gameModeLabel?: Record<string, string> | null;
  createdAt?: string;
  schedule?: string;
  /** If set, this title is displayed instead of a team's name. */
  title?: string;
}
