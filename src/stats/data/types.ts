/** By locale. */
export type Label = {en: string} & Record<string, string>;

/** Mostly a number written as text. */
export type StatValue = string | number;

export interface ValueDescription {
  label: Label;
  image_url_regular?: string;
  image_url_small?: string;
}

export type MediaValue = Required<ValueDescription>;

export interface StatDescription {
  label: Label;
  /** What its raw values stand for. */
  values?: Record<string, ValueDescription> | null;
}

/** Which stats each screen shows, by their ids. */
export interface StatsGrouping {
  main_stats?: string[] | null;
  performance_by_match?: string[] | null;
  /** `key` is the stat whose values are the maps. */
  match_pref_overview?: {key?: string; items?: string[] | null; default_segment?: string} | null;
  match_pref?: {key?: string; items?: string[] | null} | null;
  user_total_matches_played?: string;
  user_win_rate?: string;
  user_recent_results?: string;
  team_result_summary?: string[] | null;
  match_result?: {
    /** The first orders the players. */
    items?: string[] | null;
    sortKey?: {type?: string} | null;
    /** Further stats, by a field of the round and its value. */
    aux_keys?: Record<string, Record<string, string[]>> | null;
  } | null;
  performance?: unknown;
  recent_stats?: {items?: string[] | null; calculations?: unknown} | null;
  basic_lifetime?: unknown;
  match_history?: unknown;
  match_history_result?: unknown;
  match_result_heading?: unknown;
}

export interface StatsConfig {
  /** The game's. */
  id: string;
  mapping?: Record<string, StatDescription> | null;
  grouping?: StatsGrouping | null;
}

export interface StatsSegment {
  _id?: {segmentId?: string; gameMode?: string} | null;
  /** Stats by map, or by whatever else this family of segments is about. */
  segments?: Record<string, Record<string, string>> | null;
}

export interface UserStats {
  /** A list holds results of matches: "0" is a loss, any other text a win. */
  lifetime?: Record<string, string | (string | null)[]> | null;
  segments?: StatsSegment[] | null;
}

/** One player's stats of one match. */
export interface PerMatchStats {
  _id: {matchId: string};
  created_at: number | string;
  [statId: string]: unknown;
}

export interface PlayerRoundStats {
  playerId?: string;
  nickname?: string;
  [statId: string]: StatValue | undefined;
}

/** One round of a match, or one set of a round. Both are counted from "1". */
export interface RoundStats {
  game: string;
  matchRound: string;
  setNumber?: string;
  teams: {teamId: string; players: PlayerRoundStats[]; [statId: string]: unknown}[];
  [auxKey: string]: unknown;
}

export interface HistoryFaction {
  id?: string;
  name?: string;
  avatar?: string;
  roster?: {id: string}[] | null;
}

export interface HistoryResult {
  factions?: Record<
    string,
    {score?: number; players?: {id: string; data?: {kills?: number} | null}[] | null}
  > | null;
  winner?: string;
}

/** A match as the history service tells it. Factions are "faction1", "faction2" and so on. */
export interface MatchHistory {
  matchId: string;
  finishedAt?: string;
  state?: string;
  game?: string;
  gameModeLabel?: Label | null;
  gameModeType?: string;
  teams?: Record<string, HistoryFaction> | null;
  faction1?: HistoryFaction | null;
  faction2?: HistoryFaction | null;
  faction1Nickname?: string;
  faction2Nickname?: string;
  /** One for each game of the match. */
  results?: HistoryResult[] | null;
  winner?: string;
}

export interface WithGameId {
  gameId?: string;
}

export interface UserInGame extends WithGameId {
  userId?: string;
}

export interface MatchPlayers {
  matchId: string;
  game: string;
  players: string[];
}

export interface StatsPageArgs {
  gameId: string;
  page: number;
  size: number;
  teamId?: string;
  gameMode?: string;
}
