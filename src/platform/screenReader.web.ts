const KEPT_MS = 5000;
/** Browsers say what is put into a live region, but not what it holds when it appears. */
const APPEARS_MS = 100;

let region: HTMLElement | undefined;

/** Nobody sees it, nor finds its texts in the page. */
function makeRegion(): HTMLElement {
  const host = document.body.appendChild(document.createElement('div'));
  host.style.cssText = 'position: absolute; clip-path: inset(50%)';
  const element = document.createElement('div');
  element.setAttribute('aria-live', 'polite');
  return host.attachShadow({mode: 'closed'}).appendChild(element);
}

/** Says a text to those who hear the screen. */
export function announceToScreenReader(text: string): void {
  region ??= makeRegion();
  const line = document.createElement('p');
  line.textContent = text;
  setTimeout(() => region?.append(line), APPEARS_MS);
  setTimeout(() => line.remove(), KEPT_MS);
}
