import {getLaunchParam} from './launch.web';
import {recordForTests} from './recorder.web';

/** Tests and developers dispatch this event to simulate a link that opens the running app. */
const INCOMING_LINK_EVENT = 'incominglink';

export const links = {
  getInitialUrl: async (): Promise<string | null> => getLaunchParam('link'),
  setHasPendingLink(_isPending: boolean): void {},
  onUrl(listener: (url: string) => void): () => void {
    const handleEvent = (event: Event) => listener((event as CustomEvent<string>).detail);
    globalThis.addEventListener?.(INCOMING_LINK_EVENT, handleEvent);
    return () => globalThis.removeEventListener?.(INCOMING_LINK_EVENT, handleEvent);
  },
  canOpen: async (url: string): Promise<boolean> => /^(https?|mailto|tel):/i.test(url),
  async open(url: string): Promise<void> {
    // Other links open an app, such as a game. In a new window, they would leave an empty page behind.
    if (/^https?:/i.test(url)) window.open(url, '_blank', 'noopener');
    else window.location.assign(url);
  },
  openSettings: async (): Promise<void> => recordForTests('opened-settings', {}),
};
