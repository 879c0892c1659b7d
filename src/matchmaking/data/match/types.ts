import type {GameModeType} from '#/games/data/modes/types';

export const MatchState = {
  Scheduled: 'SCHEDULED',
  CheckIn: 'CHECK_IN',
  CaptainPick: 'CAPTAIN_PICK',
  Substitution: 'SUBSTITUTION',
  Voting: 'VOTING',
  Configuring: 'CONFIGURING',
  Ready: 'READY',
  Ongoing: 'ONGOING',
  ManualResult: 'MANUAL_RESULT',
  Finished: 'FINISHED',
  Cancelled: 'CANCELLED',
  Aborted: 'ABORTED',
  Paused: 'PAUSED',
} as const;
export type MatchState = (typeof MatchState)[keyof typeof MatchState];

/** What kind of competition a match belongs to. The queue service has kinds of its own. */
export const EntityType = {
  Matchmaking: 'matchmaking',
  Championship: 'championship',
  Hub: 'hub',
  ServerBrowser: 'server_browser',
} as const;
export type EntityType = (typeof EntityType)[keyof typeof EntityType];

export const FactionType = {
  Solo: 'user',
  Party: 'mix',
  Team: 'premade',
  Lobby: 'lobby',
  Bye: 'bye',
} as const;
export type FactionType = (typeof FactionType)[keyof typeof FactionType];

/** "faction1", "faction2" and on: where a faction stands in `teams`. Its id is another thing. */
export type FactionKey = string;

export interface Member {
  id: string;
  nickname?: string;
  avatar?: string;
  gameSkillLevel?: number;
  hasLeft?: boolean;
  /** The division, "-" and the rest of the tier. */
  placementTier?: string;
}

export interface Faction {
  id?: string;
  name?: string;
  avatar?: string;
  type?: FactionType;
  leader?: string;
  coLeader?: string;
  /** A faction without one makes the match a bye. */
  roster?: Member[] | null;
  substitutes?: Member[] | null;
  coaches?: Member[] | null;
}

export type Teams = Record<FactionKey, Faction | null>;

export interface CheckIn {
  /** The signed-in user has accepted. */
  checkedIn?: boolean;
  totalCheckedIn?: number;
  totalPlayers?: number;
  endTime?: string;
}

export interface CaptainPick {
  /** Players still to pick. */
  pool?: Member[] | null;
  turn?: FactionKey;
  turnEndTime?: string;
  order?: FactionKey[] | null;
  /** Where in `order` the pick stands. */
  step?: number;
}

export interface VotedEntity {
  guid: string;
  name?: string;
  image_sm?: string;
  image_lg?: string;
}

export interface VotedType {
  /** The guids of what was picked, in the order of the picks. */
  pick?: string[] | null;
  entities?: VotedEntity[] | null;
}

/** One `VotedType` under the name of each type, such as "map" and "location". */
export interface Voting {
  voted_entity_types?: string[] | null;
  [type: string]: VotedType | string[] | null | undefined;
}

export type Scores = Record<FactionKey, {score?: number}>;

export interface RoundResult {
  factions?: Scores | null;
  winner?: FactionKey;
}

/** The whole match in one record; its `score` tells it from a list of rounds. */
export interface ResultSummary extends RoundResult {
  score?: {faction1?: number; faction2?: number} | null;
  afk?: unknown[] | null;
  leavers?: unknown[] | null;
}

export type Results = RoundResult[] | ResultSummary;

export interface ManualResult {
  /** Who has agreed. The first has proposed the result, the other faction reviews it. */
  agrees?: FactionKey[] | null;
  results?: Results | null;
  endTime?: string;
  /** An admin has set the result: players can't change it any more. */
  blocked?: boolean;
}

export interface ReSchedule {
  original?: string;
  propose?: string;
  counterPropose?: string;
  endTime?: string;
  agreed?: unknown[] | null;
}

interface Label {
  label?: {en?: string} | null;
}

export interface MatchOverview extends Label {
  name?: string;
  round?: (Label & {to_play?: number; to_win?: number; best_of?: number}) | null;
  team_size?: number | null;
  game_type?: GameModeType;
  /** Seconds. */
  time_to_connect?: number;
  match_finished_type?: Label | null;
  match_configuration_type?: Label | null;
}

/** What a match falls back to where nobody votes. */
export interface ConfiguredEntities {
  values?: {value?: VotedEntity | VotedEntity[] | null} | null;
}

export interface PlayerReward {
  player_id: string;
  play_xp?: number;
  krunker_points?: number;
}

/** What a player needs to connect. The configuration of a game may name further fields. */
export interface ClientCustom {
  server?: {ip?: string; port?: number | string} | null;
  deep_link?: string;
  tournament_code?: string;
  lobbyCreator?: {nickname?: string} | null;
  lobbyName?: string;
  lobbyPassword?: string;
  name?: string;
  CHALLENGE_NAME?: string;
  team1_score?: number;
  team2_score?: number;
  rewards?: {players?: PlayerReward[] | null} | null;
  [field: string]: unknown;
}

export interface PlacementTier {
  tier?: string;
  assets?: {icon?: string} | null;
}

/**
 * A match as the service sends it. Any field but the id may be absent: a pushed event can make the
 * record before the whole match is fetched. Times are ISO texts.
 */
export interface Match {
  id: string;
  /** Rises with every change. */
  version?: number;
  state?: MatchState;
  /** The states that this match passes through. */
  states?: MatchState[] | null;
  /** How a finished match ended. */
  status?: string;
  game?: string;
  region?: string;
  organizerId?: string;
  entity?: {id: string; type?: EntityType} | null;
  entityCustom?: {bracketPlacement?: unknown; group?: number | string; round?: number} | null;
  round?: unknown;
  teams?: Teams | null;
  spectators?: unknown[] | null;
  checkIn?: CheckIn | null;
  captainPick?: CaptainPick | null;
  voting?: Voting | null;
  results?: Results | null;
  summaryResults?: ResultSummary | null;
  manualResult?: ManualResult | null;
  schedule?: string;
  createdAt?: string;
  startedAt?: string;
  configuredAt?: string;
  finishedAt?: string;
  /** Seconds, from `configuredAt`. */
  timeToConnect?: number;
  reSchedule?: ReSchedule | null;
  substitution?: {endTime?: string} | null;
  matchCustom?: {
    overview?: MatchOverview | null;
    tree?: {map?: ConfiguredEntities | null; location?: ConfiguredEntities | null} | null;
  } | null;
  clientCustom?: ClientCustom | null;
  demoURLs?: string[] | null;
  placementConfig?: PlacementTier[] | null;
  gameModeType?: GameModeType;
  skillFeedback?: string;
  calculateElo?: boolean;
  tags?: string[] | null;
  anticheatRequired?: boolean;
}
