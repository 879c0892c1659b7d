const REMOVE_AFTER_MS = 5000;
/**
 * How long to wait before a text is added to the live region. If a new region contained its first
 * text from the beginning, screen readers would ignore this text.
 */
const ANNOUNCE_DELAY_MS = 100;

let liveRegion: HTMLElement | undefined;

/**
 * Creates an invisible element whose texts are announced by screen readers. The element is in a
 * shadow DOM, so that tests don't find the announcements when they search the page for a text.
 */
function createLiveRegion(): HTMLElement {
  const host = document.body.appendChild(document.createElement('div'));
  // At the end of the page, the texts would make it scrollable. The browser would then move the
  // whole app up when a text field gets the focus.
  host.style.cssText = 'position: fixed; top: 0; clip-path: inset(50%)';
  const element = document.createElement('div');
  element.setAttribute('aria-live', 'polite');
  return host.attachShadow({mode: 'closed'}).appendChild(element);
}

export function announceToScreenReader(text: string): void {
  liveRegion ??= createLiveRegion();
  const line = document.createElement('p');
  line.textContent = text;
  setTimeout(() => liveRegion?.append(line), ANNOUNCE_DELAY_MS);
  setTimeout(() => line.remove(), REMOVE_AFTER_MS);
}
