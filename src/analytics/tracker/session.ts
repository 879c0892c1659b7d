import {clientTimeNow} from '#/core/time/clock';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {randomBytes} from '#/platform/random';

/**
 * A period in which the app is used. Every event contains the session's ID. The session is stored
 * on the phone, so that it can continue after a restart.
 */
export interface TrackingSession {
  id: string;
  userId: string;
  /** When events last reached the service, in milliseconds since the Unix epoch. */
  lastActive: number;
  /** Whether the service knows who the player is. */
  identified: boolean;
  /** Set until the service has received the session's first event. */
  unannounced?: true;
}

export const storageKey = 'trackingSession';
export const anonymousUserId = 'anon';
const sessionLifetime = 1_800_000;

const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_';

/** Returns 21 random characters that are safe in URLs. */
export const createTrackingId = (): string =>
  Array.from(randomBytes(21), byte => ALPHABET[byte % ALPHABET.length]).join('');

export function createSession(userId = anonymousUserId): TrackingSession {
  const now = clientTimeNow();
  return {id: `${createTrackingId()}_${now}`, userId, lastActive: now, identified: false};
}

export function isSessionValid(record: unknown): record is TrackingSession {
  const {id, userId, lastActive, identified} = (record ?? {}) as Record<string, unknown>;
  return (
    typeof id === 'string' &&
    typeof userId === 'string' &&
    typeof lastActive === 'number' &&
    typeof identified === 'boolean'
  );
}

/** A session ends after half an hour without events, and at midnight. */
export function isSessionExpired({lastActive}: TrackingSession): boolean {
  const now = clientTimeNow();
  const midnight = new Date(now).setHours(0, 0, 0, 0);
  return !(now - lastActive <= sessionLifetime) || lastActive < midnight;
}

/** Returns undefined if no valid session is stored. */
export async function readSession(): Promise<TrackingSession | undefined> {
  const text = await keyValueStorage.get(storageKey);
  try {
    const record: unknown = JSON.parse(text ?? 'null');
    return isSessionValid(record) ? record : undefined;
  } catch {
    return undefined;
  }
}

export const storeSession = (session: TrackingSession): Promise<void> =>
  keyValueStorage.set(storageKey, JSON.stringify(session));
