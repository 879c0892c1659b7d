import type {GameProfile} from '#/auth/session/types';

type TranslatedTexts = {en: string} & Record<string, string>;

/** Something that a player types to link a game by hand. */
export interface RegistrationField {
  name: string;
  label: TranslatedTexts;
  hint?: {
    description?: TranslatedTexts | null;
    link?: {url: string; label: TranslatedTexts} | null;
  } | null;
  validations?: {regex: string; error_message: TranslatedTexts}[] | null;
}

/** A game, and how an account of it is linked. */
export interface RegistrationGame {
  id: string;
  /** A parent is linked through its children. */
  parent?: string;
  shortName?: string;
  icon?: string;
  card?: string;
  /** The first is the one that it is linked through. */
  platforms?: string[] | null;
  fields?: RegistrationField[] | null;
  /** False where the game isn't available in the user's country. */
  eligible?: boolean;
  isRegistered?: boolean;
  underMaintenance?: unknown;
  visibleOnMobile?: boolean;
}

export interface GroupedGame extends RegistrationGame {
  /** Those that the user hasn't linked yet. */
  children?: RegistrationGame[];
}

export interface Platform {
  id: string;
  icon?: string;
}

export interface WithPlatform {
  platform: string;
}

export interface GameOperation {
  game: string;
  params?: Record<string, string>;
}

/** An address that the user has to open for the operation to go on. */
export type RedirectResponse = {redirect?: string} | undefined;

export interface OperationError {
  code: string;
  message?: string;
}

interface OperationEvent {
  operation: string;
  entity?: {game?: string; platform?: string} | null;
}

export interface OperationSuccess extends OperationEvent {
  user?: GameProfile | null;
}

export interface OperationFailure extends OperationEvent {
  type?: string;
  error?: OperationError;
}

/** How an operation has ended, as it was pushed. */
export interface OperationResult extends OperationEvent {
  error?: OperationError;
}

export interface AccountIntegration {
  /** From the first call of an operation until its event, or until a screen gives it up. */
  isRegistering: boolean;
  /** The id of the request that has begun or continued it. */
  latestCall?: string;
  games: Record<string, RegistrationGame>;
  gamesRedirectUrl?: string;
  platformsRedirectUrl?: string;
  platforms: Record<string, Platform>;
  /** The platforms at which the user has to sign in again. */
  tokenExpired: Record<string, true>;
  /** Of a pushed failure. That of a call stands in its request. */
  error?: OperationError;
  /** The latest, whatever it was about. */
  latestResult?: OperationResult;
}
