/*
 * Simulates push notifications in browsers, with the token and the permission kept in
 * `localStorage`. A tapped notification comes from a launch parameter or a DOM event. It goes
 * straight to the current listener, or waits in `pendingNotification` until `onTapped` is called.
 */
import {getLaunchParam} from './launch.web';
import type {PushedNotification} from './pushNotifications';
import {randomId} from './random';

const TOKEN_KEY = 'push/token';
/** Tests set this key to "denied" to simulate a player who doesn't allow notifications. */
const PERMISSION_KEY = 'push/permission';
/** Tests and developers dispatch this event with a payload to simulate a tapped notification. */
const TAPPED_EVENT = 'tappednotification';

type Listener = (notification: PushedNotification) => void;

const launchPayload = getLaunchParam('notification');
let pendingNotification: PushedNotification | undefined = launchPayload
  ? {payload: JSON.parse(launchPayload)}
  : undefined;
let currentListener: Listener | undefined;

globalThis.addEventListener?.(TAPPED_EVENT, event => {
  const notification = {payload: (event as CustomEvent).detail};
  // Only one notification can wait, so a newer one replaces it, even the one from the launch
  // parameter.
  if (currentListener) currentListener(notification);
  else pendingNotification = notification;
});

/**
 * A missing key counts as allowed.
 */
const isAllowed = async (): Promise<boolean> => localStorage.getItem(PERMISSION_KEY) !== 'denied';

export const pushNotifications = {
  isAllowed,
  requestPermission: isAllowed,
  async getToken(): Promise<string> {
    // The token stays the same across calls until `unregister` removes it; the next call then
    // creates a new one.
    const token = localStorage.getItem(TOKEN_KEY) ?? randomId();
    localStorage.setItem(TOKEN_KEY, token);
    return token;
  },
  unregister: async (): Promise<void> => localStorage.removeItem(TOKEN_KEY),
  dismissAll: async (): Promise<void> => {},
  clearBadge: async (): Promise<void> => {},
  onTapped(listener: Listener): () => void {
    // There is a single listener, so a second call replaces the first.
    currentListener = listener;
    if (pendingNotification) listener(pendingNotification);
    pendingNotification = undefined;
    return () => {
      currentListener = undefined;
    };
  },
};
