import type {LocalizedTexts} from '#/l10n/getLocalizedText';

/** The parts of the configuration that can be requested. */
export const GamesFilter = {Core: 'core', Frontend: 'frontend', All: 'core,frontend'} as const;
export type GamesFilter = (typeof GamesFilter)[keyof typeof GamesFilter];

/** The general settings of a game, such as its regions. */
export interface GameCore {
  regions?: string[] | null;
  /** Regions that players can't choose anymore. Existing accounts can still have them. */
  deprecatedRegions?: string[] | null;
  hasAnticheat?: boolean;
  /** "alpha" for games that are still in their alpha phase. */
  status?: string;
  beta?: unknown;
  betaWhitelistTag?: string;
}

export interface GameDeepLink {
  /** Can contain placeholders for the match's data, such as `${server.ip}`. */
  url: string;
  label?: LocalizedTexts | null;
  /**
   * The link is only shown if the player has one of the `gameTags` and none of the
   * `deniedGameTags`, and if `zelvanClient` contains "mobile". Empty or missing lists have no
   * effect.
   */
  filters?: {
    gameTags?: string[] | null;
    deniedGameTags?: string[] | null;
    zelvanClient?: string[] | null;
  } | null;
}

/** The ways to join a game's server from the match room. */
export interface GameMatchroom {
  /**
   * Whether to show the command "connect ip:port". Players can type it into the game's console to
   * join the server.
   */
  serverConnectData?: boolean;
  /**
   * A link that joins the server. The app appends the server's address to it. If the address is
   * unknown, the link is only used if `simpleSteamConnect` is true.
   */
  steamConnectLink?: string;
  steamConnectLinkSpectator?: string;
  simpleSteamConnect?: boolean;
  steamConnectLabel?: string;
  /** Whether to show the match's tournament code. */
  pvpnet?: boolean;
  /**
   * If `steam` is true, the app uses the match's own `deep_link` when `steamConnectLink` can't be
   * used.
   */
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

/** The part of a game's configuration that only clients use, mostly texts and images. */
export interface GameFrontend {
  shortLabel?: string;
  longLabel?: string;
  /** The platform that manages the game's accounts, such as "steam". */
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
  /** Whether players can refresh their linked profile with data from the game. */
  updateGameProfile?: boolean;
  updateGameProfileReward?: unknown;
  perks?: unknown;
  ingame?: InGameSettings | null;
  metaFieldNames?: Record<string, unknown> | null;
  /** More icons. `selectGameIcon` reads them by name. */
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
