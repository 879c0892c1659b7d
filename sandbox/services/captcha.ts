/*
 * Registers one route that answers with a browser script. That script defines `window.turnstile`
 * and then at once calls the global function named by the `onload` parameter of its own URL, so
 * the page must have defined that function before.
 */
import type {Router} from '../http';

/** Replaces the captcha provider's script. Pressing its button always solves the captcha. */
const SCRIPT = `
window.turnstile = {
  render(element, {callback}) {
    const button = document.createElement('button');
    button.textContent = 'I am human';
    button.style.cssText = 'font: 18px system-ui; padding: 16px 32px';
    button.onclick = () => callback('sandbox-captcha-' + Date.now());
    document.querySelector(element).append(button);
  },
};
window[new URL(document.currentScript.src).searchParams.get('onload')]();
`;

export function addCaptcha(router: Router): void {
  router.get('/captcha/api.js', () => ({
    headers: {'Content-Type': 'text/javascript'},
    body: SCRIPT,
  }));
}
