import {buffers, eventChannel} from 'redux-saga';
import logger from '#/core/log/logger';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {pushNotifications} from '#/platform/pushNotifications';
import {type InternalNotification, transformToInternal} from './notification';

/**
 * Storage key of the registered push token. Notifications count as turned on while this key exists.
 */
const TOKEN_KEY = 'deviceToken';
/**
 * Storage key of the player for whom the server might have registered this phone. The app writes it
 * before the registration request, because the response can get lost.
 */
const OWNER_KEY = 'deviceTokenOwner';
const getOptOutKey = (userId: string) => `pushOptOut/${userId}`;

/** Thrown if the player hasn't allowed notifications. */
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

/**
 * Whether this player has turned off push notifications. The choice is stored for each player who
 * uses this phone.
 */
export const isOptedOut = async (userId: string): Promise<boolean> =>
  (await keyValueStorage.get(getOptOutKey(userId))) !== null;

export const setOptedOut = (userId: string, isOptingOut: boolean): Promise<void> =>
  isOptingOut
    ? keyValueStorage.set(getOptOutKey(userId), 'true')
    : keyValueStorage.remove(getOptOutKey(userId));

/** Whether the phone isn't registered although the player wants and has allowed notifications. */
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
 * Deletes the phone's push token. Without this token, the phone receives no more notifications for
 * the previous player, even if the server still has the registration. Resolves with false if the
 * token couldn't be deleted.
 */
export function unregisterDevice(): Promise<boolean> {
  const isUnregistered = pendingUnregistration.then(unregisterToken).then(
    () => true,
    error => {
      logger.warn('The phone may still receive notifications for the previous player', error);
      return false;
    },
  );
  pendingUnregistration = isUnregistered;
  return isUnregistered;
}

/** A time limit is needed, because iPhones report no error if they can't reach the push service. */
const TOKEN_TIMEOUT_MS = 30_000;

/** Returns the phone's push token. Asks the player for permission if that is still possible. */
export async function tryGetDeviceToken(): Promise<string> {
  await pendingUnregistration;
  if (!(await pushNotifications.requestPermission())) throw new NotificationsDeniedError();
  return new Promise((resolve, reject) => {
    const timeout = setTimeout(
      () => reject(new Error('The push service did not return a token in time')),
      TOKEN_TIMEOUT_MS,
    );
    pushNotifications
      .getToken()
      .then(resolve, reject)
      .finally(() => clearTimeout(timeout));
  });
}

/**
 * Emits each notification that the player taps. Keeps the last five until the app is ready to open
 * them.
 */
export const createNotificationsChannel = () =>
  eventChannel<InternalNotification>(
    emit => pushNotifications.onTapped(tapped => emit(transformToInternal(tapped))),
    buffers.sliding(5),
  );
