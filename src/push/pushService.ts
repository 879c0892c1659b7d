import {buffers, eventChannel} from 'redux-saga';
import logger from '#/core/log/logger';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {pushNotifications} from '#/platform/pushNotifications';
import {type InternalNotification, transformToInternal} from './notification';

/** The token that is registered. While there is one, pushes count as switched on. */
const TOKEN_KEY = 'deviceToken';
/** Whose account this phone may be registered with. Written before the server is asked. */
const OWNER_KEY = 'deviceTokenOwner';
const getOptOutKey = (userId: string) => `pushOptOut/${userId}`;

/** The player has not allowed notifications. */
export class NotificationsDeniedError extends Error {}

export const checkNotificationPermissions = (): Promise<boolean> => pushNotifications.isAllowed();

export const getCachedDeviceToken = (): Promise<string | null> => keyValueStorage.get(TOKEN_KEY);
export const setCachedDeviceToken = (token: string): Promise<void> =>
  keyValueStorage.set(TOKEN_KEY, token);

export async function removeCachedDeviceToken(): Promise<void> {
  await keyValueStorage.remove(TOKEN_KEY);
  await keyValueStorage.remove(OWNER_KEY);
}

export const getDeviceOwner = (): Promise<string | null> => keyValueStorage.get(OWNER_KEY);
export const setDeviceOwner = (userId: string): Promise<void> =>
  keyValueStorage.set(OWNER_KEY, userId);

/** Whether a player wants no pushes on this phone. Another player of the phone may want them. */
export const isOptedOut = async (userId: string): Promise<boolean> =>
  (await keyValueStorage.get(getOptOutKey(userId))) !== null;

export const setOptedOut = (userId: string, isOptingOut: boolean): Promise<void> =>
  isOptingOut
    ? keyValueStorage.set(getOptOutKey(userId), 'true')
    : keyValueStorage.remove(getOptOutKey(userId));

/** Whether pushes are lacking that the player wants, and that the phone allows. Asks nobody. */
export async function isRegistrationMissing(userId: string): Promise<boolean> {
  try {
    if ((await getCachedDeviceToken()) || (await isOptedOut(userId))) return false;
    return await checkNotificationPermissions();
  } catch (error) {
    logger.warn(error);
    return false;
  }
}

let pendingUnregistration: Promise<unknown> = Promise.resolve();

async function unregisterToken(): Promise<void> {
  if (!(await getDeviceOwner())) return;
  await pushNotifications.unregister();
  await removeCachedDeviceToken();
}

/**
 * Makes the phone deaf to what is sent to a player whom the server may still have registered with
 * it. A new token is given out only after that. Resolves with false when the phone may still hear.
 */
export function unregisterDevice(): Promise<boolean> {
  const isUnregistered = pendingUnregistration.then(unregisterToken).then(
    () => true,
    error => {
      logger.warn('The phone may still get pushes of the last player', error);
      return false;
    },
  );
  pendingUnregistration = isUnregistered;
  return isUnregistered;
}

/** How long the push service may take for a token. An iPhone that can't reach it says nothing. */
const TOKEN_TIMEOUT_MS = 30_000;

/** The phone's token for pushes. Asks the player for permission where that is still to be had. */
export async function tryGetDeviceToken(): Promise<string> {
  await pendingUnregistration;
  if (!(await pushNotifications.requestPermission())) throw new NotificationsDeniedError();
  return new Promise((resolve, reject) => {
    const timeout = setTimeout(
      () => reject(new Error('The push service is late')),
      TOKEN_TIMEOUT_MS,
    );
    pushNotifications
      .getToken()
      .then(resolve, reject)
      .finally(() => clearTimeout(timeout));
  });
}

/** What the player taps. A few taps are kept while the app isn't ready to follow them. */
export const createNotificationsChannel = () =>
  eventChannel<InternalNotification>(
    emit => pushNotifications.onTapped(tapped => emit(transformToInternal(tapped))),
    buffers.sliding(5),
  );
