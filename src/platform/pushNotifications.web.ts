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
let waiting: PushedNotification | undefined = launch ? {payload: JSON.parse(launch)} : undefined;
let report: Listener | undefined;

globalThis.addEventListener?.(TAPPED, event => {
  const notification = {payload: (event as CustomEvent).detail};
  if (report) report(notification);
  else waiting = notification;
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
    report = listener;
    if (waiting) listener(waiting);
    waiting = undefined;
    return () => {
      report = undefined;
    };
  },
};
