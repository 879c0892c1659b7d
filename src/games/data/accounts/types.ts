import type {GameProfile} from '#/auth/session/types';

type TranslatedTexts = {en: string} & Record<string, string>;

/** An input field of the form for linking a game. */
export interface RegistrationField {
  name: string;
  label: TranslatedTexts;
  hint?: {
    description?: TranslatedTexts | null;
    link?: {url: string; label: TranslatedTexts} | null;
  } | null;
  validations?: {regex: string; error_message: TranslatedTexts}[] | null;
}

/** A game and the ways in which players can link their account in that game. */
export interface RegistrationGame {
  id: string;
  /** The id of the parent game. Players link a parent game by linking its children. */
  parent?: string;
  shortName?: string;
  icon?: string;
  card?: string;
  /** The platforms through which the game can be linked. Usually the first one is used. */
  platforms?: string[] | null;
  fields?: RegistrationField[] | null;
  /** False if the game isn't available in the user's country. */
  eligible?: boolean;
  isRegistered?: boolean;
  underMaintenance?: unknown;
  visibleOnMobile?: boolean;
}

export interface GroupedGame extends RegistrationGame {
  /** The child games that the user hasn't linked yet. */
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

/** If the user must continue the operation on a web page, `redirect` is the URL of that page. */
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

/**
 * The result of an operation, as reported by an event. If there is no `error`, the operation has
 * succeeded.
 */
export interface OperationResult extends OperationEvent {
  error?: OperationError;
}

export interface AccountIntegration {
  /** Whether the app is waiting for the result of an operation, such as linking a game. */
  isRegistering: boolean;
  /** The id of the latest request that started or continued the operation. */
  latestCall?: string;
  games: Record<string, RegistrationGame>;
  gamesRedirectUrl?: string;
  platformsRedirectUrl?: string;
  platforms: Record<string, Platform>;
  /** The platforms where the user must sign in again. */
  tokenExpired: Record<string, true>;
  /**
   * The error from the event that reported a failed operation. If a request itself fails, its error
   * is stored in the record of that request instead.
   */
  error?: OperationError;
  /** The latest result of any operation. */
  latestResult?: OperationResult;
}
