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

/** The type of competition that a match belongs to. Queues have a different `EntityType`. */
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

/** The key of a faction in `teams`, such as "faction1". The faction's `id` is a different value. */
export type FactionKey = string;

export interface Member {
  id: string;
  nickname?: string;
  avatar?: string;
  gameSkillLevel?: number;
  hasLeft?: boolean;
  /** The player's rank in the league. It starts with the division, such as "gold" in "gold-2". */
  placementTier?: string;
}

export interface Faction {
  id?: string;
  name?: string;
  avatar?: string;
  type?: FactionType;
  leader?: string;
  coLeader?: string;
  /** Missing if there is no opponent. The other faction then has a bye: it wins without playing. */
  roster?: Member[] | null;
  substitutes?: Member[] | null;
  coaches?: Member[] | null;
}

export type Teams = Record<FactionKey, Faction | null>;

export interface CheckIn {
  /** Whether the signed-in user has accepted the match. */
  checkedIn?: boolean;
  totalCheckedIn?: number;
  totalPlayers?: number;
  endTime?: string;
}

export interface CaptainPick {
  /** The players who haven't been picked yet. */
  pool?: Member[] | null;
  turn?: FactionKey;
  turnEndTime?: string;
  order?: FactionKey[] | null;
  /** The index of the current pick in `order`. */
  step?: number;
}

export interface VotedEntity {
  guid: string;
  name?: string;
  image_sm?: string;
  image_lg?: string;
}

export interface VotedType {
  /** The ids of the picked entities, in the order of the picks. */
  pick?: string[] | null;
  entities?: VotedEntity[] | null;
}

/**
 * The result of a vote. For example, `map` contains the available maps and the picked ones. The
 * keys, such as "map" and "location", are listed in `voted_entity_types`.
 */
export interface Voting {
  voted_entity_types?: string[] | null;
  [type: string]: VotedType | string[] | null | undefined;
}

export type Scores = Record<FactionKey, {score?: number}>;

export interface RoundResult {
  factions?: Scores | null;
  winner?: FactionKey;
}

/** The result of a whole match. Unlike a list of rounds, it can have a total `score`. */
export interface ResultSummary extends RoundResult {
  score?: {faction1?: number; faction2?: number} | null;
  afk?: unknown[] | null;
  leavers?: unknown[] | null;
}

export type Results = RoundResult[] | ResultSummary;

export interface ManualResult {
  /** The factions that agree with the result. The faction that proposed it comes first. */
  agrees?: FactionKey[] | null;
  results?: Results | null;
  endTime?: string;
  /** Whether an admin has set the result. Players can then no longer change it. */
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
  /** In seconds. */
  time_to_connect?: number;
  match_finished_type?: Label | null;
  match_configuration_type?: Label | null;
}

/** The maps or locations that are played if there is no vote. */
export interface ConfiguredEntities {
  values?: {value?: VotedEntity | VotedEntity[] | null} | null;
}

export interface PlayerReward {
  player_id: string;
  play_xp?: number;
  krunker_points?: number;
}

/**
 * Data for connecting to the game. Links in the game's configuration can contain placeholders for
 * these fields, and for others that aren't listed here.
 */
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
 * A match as returned by the match service. All fields except the id can be missing, because an
 * event can create the record before the match is fetched. Times are ISO strings.
 */
export interface Match {
  id: string;
  /** Increases with every change of the match. */
  version?: number;
  state?: MatchState;
  /** All states that this match passes through, not only the current one. */
  states?: MatchState[] | null;
  /** How a finished match ended, for example by being canceled. */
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
  /** In seconds, starting at `configuredAt`. */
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
