import {getLaunchParam} from './launch.web';
import type {PushedNotification} from './pushNotifications';
import {randomId} from './random';

const TOKEN = 'push/token';
/** Tests set this key to "denied" to simulate a player who doesn't allow notifications. */
const PERMISSION = 'push/permission';
/** Tests and developers dispatch this event with a payload to simulate a tapped notification. */
const TAPPED = 'tappednotification';

type Listener = (notification: PushedNotification) => void;

const launch = getLaunchParam('notification');
let pendingNotification: PushedNotification | undefined = launch
  ? {payload: JSON.parse(launch)}
  : undefined;
let currentListener: Listener | undefined;

globalThis.addEventListener?.(TAPPED, event => {
  const notification = {payload: (event as CustomEvent).detail};
  if (currentListener) currentListener(notification);
  else pendingNotification = notification;
});

const isAllowed = async (): Promise<boolean> => localStorage.getItem(PERMISSION) !== 'denied';

export const pushNotifications = {
  isAllowed,
  requestPermission: isAllowed,
  async getToken(): Promise<string> {
    const token = localStorage.getItem(TOKEN) ?? randomId();
    localStorage.setItem(TOKEN, token);
    return token;
  },
  unregister: async (): Promise<void> => localStorage.removeItem(TOKEN),
  dismissAll: async (): Promise<void> => {},
  clearBadge: async (): Promise<void> => {},
  onTapped(listener: Listener): () => void {
    currentListener = listener;
    if (pendingNotification) listener(pendingNotification);
    pendingNotification = undefined;
    return () => {
      currentListener = undefined;
    };
  },
};
