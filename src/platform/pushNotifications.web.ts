import {getLaunchParam} from './launch.web';
import type {PushedNotification} from './pushNotifications';
import {randomId} from './random';

const TOKEN = 'push/token';
/** Set to "denied" for a player who refuses. */
const PERMISSION = 'push/permission';
/** The event with which a test or a developer taps a notification; its detail is the payload. */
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
