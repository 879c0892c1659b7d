const REMOVE_AFTER_MS = 5000;
/** Browsers say what is put into a live region, but not what it holds when it appears. */
const ANNOUNCE_DELAY_MS = 100;

let liveRegion: HTMLElement | undefined;

/** Nobody sees it, nor finds its texts in the page. */
function createLiveRegion(): HTMLElement {
  const host = document.body.appendChild(document.createElement('div'));
  host.style.cssText = 'position: absolute; clip-path: inset(50%)';
  const element = document.createElement('div');
  element.setAttribute('aria-live', 'polite');
  return host.attachShadow({mode: 'closed'}).appendChild(element);
}

/** Says a text to those who hear the screen. */
export function announceToScreenReader(text: string): void {
  liveRegion ??= createLiveRegion();
  const line = document.createElement('p');
  line.textContent = text;
  setTimeout(() => liveRegion?.append(line), ANNOUNCE_DELAY_MS);
  setTimeout(() => line.remove(), REMOVE_AFTER_MS);
}
