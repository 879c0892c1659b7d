import {isDesktop} from './desktop';

type Key = 'back' | 'escape';

interface Listener {
  call: () => void;
  keys: readonly Key[];
}

/** In the order in which they were added. */
const listeners = new Set<Listener>();

function addListener(call: () => void, keys: readonly Key[]): () => void {
  const listener = {call, keys};
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Calls the latest listener for this key. Returns false if there is none. */
function callLatestListener(key: Key): boolean {
  const listener = [...listeners].filter(({keys}) => keys.includes(key)).at(-1);
  listener?.call();
  return listener !== undefined;
}

/** Whether the key belongs to a word that is being composed, as in Japanese. Safari only sets 229. */
const isComposing = (event: KeyboardEvent) => event.isComposing || event.keyCode === 229;

// Listen in the capture phase, because text fields stop the propagation of their key events.
globalThis.addEventListener?.(
  'keydown',
  event => {
    // While a word is being composed, Escape only cancels the composition. Ignore repeated events,
    // because a long press would close several screens.
    if (event.key !== 'Escape' || isComposing(event) || event.repeat) return;
    // Otherwise, Safari would also leave its full-screen mode.
    if (callLatestListener('escape')) event.preventDefault();
  },
  true,
);

/** The state of the history entry that the app adds. */
const APP_ENTRY = 'app';

/** Returns the distance from the app's entry to the last entry before the app was opened. */
function getLeaveDistance(): number {
  // In Chromium, each reload leaves another entry behind, and the index counts these entries.
  // Firefox skips them by itself. Without `navigation`, assume that there was no reload.
  const index = window.navigation?.currentEntry?.index ?? 1;
  return -1 - index;
}

/**
 * Adds a single entry to the browser's history. When the Back button leaves this entry, the app goes
 * back by itself and then returns to the entry. An entry for each screen would soon differ from the
 * open screens, for example after a reload.
 */
function handleBrowserBack(goBack: () => boolean): void {
  // Browsers on phones keep their usual Back button, because players use the installed app there.
  if (!isDesktop) return;
  const addEntry = () => {
    // The Back button skips the previous entry if this one is added without a click or a key.
    const isAllowed = navigator.userActivation?.isActive ?? true;
    if (history.state !== APP_ENTRY && isAllowed) history.pushState(APP_ENTRY, '');
  };
  for (const type of ['pointerdown', 'pointerup', 'keydown'])
    window.addEventListener(type, addEntry, true);
  // Return to the app's entry before the app goes back. Otherwise, a second press of the Back button
  // while the app is still rendering would leave the app.
  let isReturning = false;
  window.addEventListener('popstate', ({state}) => {
    if (state !== APP_ENTRY) {
      isReturning = true;
      history.forward();
    } else if (isReturning) {
      isReturning = false;
      if (!callLatestListener('back') && !goBack()) history.go(getLeaveDistance());
    }
  });
}

/** In browsers, the back button is the browser's Back button on desktops, and the Escape key. */
export const backButton = {
  // On phones with a hardware keyboard, Escape always acts like the back button.
  onPress: (listener: () => void, {ignoresEscape = false} = {}) =>
    addListener(listener, ignoresEscape && isDesktop ? ['back'] : ['back', 'escape']),
  onEscape: (listener: () => void) => addListener(listener, isDesktop ? ['escape'] : []),
  handleBrowserBack,
};
