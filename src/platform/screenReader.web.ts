const KEPT_MS = 5000;

let region: HTMLElement | undefined;

/** Browsers say what is put into a live region. Nobody sees this one. */
function makeRegion(): HTMLElement {
  const element = document.createElement('div');
  element.setAttribute('aria-live', 'polite');
  element.style.cssText = 'position: absolute; clip-path: inset(50%)';
  return document.body.appendChild(element);
}

/** Says a text to those who hear the screen. */
export function say(text: string): void {
  region ??= makeRegion();
  const line = document.createElement('p');
  line.textContent = text;
  line.style.cssText = 'width: 0; height: 0; margin: 0; overflow: hidden';
  region.append(line);
  setTimeout(() => line.remove(), KEPT_MS);
}
