/** Translations by locale. */
export type Label = {en: string} & Record<string, string>;

/** Usually a number in the form of a string. */
export type StatValue = string | number;

export interface ValueDescription {
  label: Label;
  image_url_regular?: string;
  image_url_small?: string;
}

export type MediaValue = Required<ValueDescription>;

export interface StatDescription {
  label: Label;
  /** The labels and images for the stat's raw values, for example for map ids. */
  values?: Record<string, ValueDescription> | null;
}

/** The ids of the stats that each screen shows. */
export interface StatsGrouping {
  main_stats?: string[] | null;
  performance_by_match?: string[] | null;
  /** `key` is the id of the stat whose values are maps. */
  match_pref_overview?: {key?: string; items?: string[] | null; default_segment?: string} | null;
  match_pref?: {key?: string; items?: string[] | null} | null;
  user_total_matches_played?: string;
  user_win_rate?: string;
  user_recent_results?: string;
  team_result_summary?: string[] | null;
  match_result?: {
    /** The columns of the scoreboard. Players are sorted by the first column. */
    items?: string[] | null;
    sortKey?: {type?: string} | null;
    /**
     * Additional columns for certain rounds. For example, `{mode: {duel: ['hero']}}` adds the
     * column "hero" if the round's `mode` is "duel".
     */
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
  /** The game's id. */
  id: string;
  mapping?: Record<string, StatDescription> | null;
  grouping?: StatsGrouping | null;
}

export interface StatsSegment {
  _id?: {segmentId?: string; gameMode?: string} | null;
  /** Stats by map or by another category, depending on `segmentId`. */
  segments?: Record<string, Record<string, string>> | null;
}

export interface UserStats {
  /**
   * Stats over all matches. If a stat is a list, it contains the results of recent matches: "0" for
   * a loss, null for a missing result, and any other text for a win.
   */
  lifetime?: Record<string, string | (string | null)[]> | null;
  segments?: StatsSegment[] | null;
}

/** A player's stats in a single match. */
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

/** The stats of a round, or of one set of a round. Rounds and sets are numbered from "1". */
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

/** A match in the match history. The keys of its factions are "faction1", "faction2" and so on. */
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
  /** The result of each game in the match. */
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
