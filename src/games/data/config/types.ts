import type {LocalizedTexts} from '#/l10n/getLocalizedText';

/** Which parts of the configuration a call asks for. */
export const GamesFilter = {Core: 'core', Frontend: 'frontend', All: 'core,frontend'} as const;
export type GamesFilter = (typeof GamesFilter)[keyof typeof GamesFilter];

/** The rules that the platform applies to a game. */
export interface GameCore {
  regions?: string[] | null;
  /** Still known, no longer offered. */
  deprecatedRegions?: string[] | null;
  hasAnticheat?: boolean;
  /** "alpha" marks an alpha game. */
  status?: string;
  beta?: unknown;
  betaWhitelistTag?: string;
}

export interface GameDeepLink {
  /** Holds placeholders, a dollar sign and a path in braces, which are filled from the match. */
  url: string;
  label?: LocalizedTexts | null;
  /** An empty or absent list excludes nobody. The phone's client is "mobile". */
  filters?: {
    gameTags?: string[] | null;
    deniedGameTags?: string[] | null;
    zelvanClient?: string[] | null;
  } | null;
}

/** The ways from the match room onto a game's server. */
export interface GameMatchroom {
  /** The game is joined with the console command "connect ip:port". */
  serverConnectData?: boolean;
  /** A link that lacks only "ip:port"; with `simpleSteamConnect` it is whole. */
  steamConnectLink?: string;
  steamConnectLinkSpectator?: string;
  simpleSteamConnect?: boolean;
  steamConnectLabel?: string;
  /** The match's tournament code is shown. */
  pvpnet?: boolean;
  /** The match's own link is used. */
  deepLink?: {steam?: boolean} | null;
  deepLinks?: GameDeepLink[] | null;
  demoFile?: unknown;
  anticheatCompatible?: boolean;
  profileUrl?: string;
}

export interface InGameFeature {
  enabled?: boolean;
  card?: {image?: string; url?: string} | null;
}

export interface InGameSettings {
  clientId?: string;
  backToMainMenuBtn?: unknown;
  features?: Record<string, InGameFeature> | null;
}

/** What clients show of a game. */
export interface GameFrontend {
  shortLabel?: string;
  longLabel?: string;
  /** The account platform on which the game's account lives. */
  platform?: string;
  gameClientUrls?: {url?: string}[] | null;
  matchroom?: GameMatchroom | null;
  rewards?: {enabled?: boolean; keys?: unknown} | null;
  featuredImgS?: string;
  featuredImgM?: string;
  featuredImgL?: string;
  flagImgS?: string;
  flagImgL?: string;
  cover?: string;
  landingPageImg?: string;
  landingPageBg?: string;
  badge?: string;
  lightIcon?: string;
  /** A linked profile can be refreshed from the game's account. */
  updateGameProfile?: boolean;
  updateGameProfileReward?: unknown;
  perks?: unknown;
  ingame?: InGameSettings | null;
  metaFieldNames?: Record<string, unknown> | null;
  /** Further icons, which are read by name. */
  [icon: string]: unknown;
}

export interface GameConfiguration {
  /** The game's id. */
  game: string;
  beta?: unknown;
  core?: GameCore | null;
  frontend?: GameFrontend | null;
}

export interface WithGameId {
  gameId?: string;
}
