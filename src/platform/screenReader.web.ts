const REMOVE_AFTER_MS = 5000;
/** Screen readers ignore texts that are already in a live region when the region is created. */
const ANNOUNCE_DELAY_MS = 100;

let liveRegion: HTMLElement | undefined;

/** The region is invisible, and searches in the page don't find its texts. */
function createLiveRegion(): HTMLElement {
  const host = document.body.appendChild(document.createElement('div'));
  host.style.cssText = 'position: absolute; clip-path: inset(50%)';
  const element = document.createElement('div');
  element.setAttribute('aria-live', 'polite');
  return host.attachShadow({mode: 'closed'}).appendChild(element);
}

/** Announces a text to screen reader users. */
export function announceToScreenReader(text: string): void {
  liveRegion ??= createLiveRegion();
  const line = document.createElement('p');
  line.textContent = text;
  setTimeout(() => liveRegion?.append(line), ANNOUNCE_DELAY_MS);
  setTimeout(() => line.remove(), REMOVE_AFTER_MS);
}
