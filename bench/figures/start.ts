import {loadedModules, MODULE_PROBE} from '../../e2e/probes';
import {inBrowser} from '../browser';
import {type Figures, settle} from '../measure';

export const figures: Figures = {
  'Start to the login page, in the browser': () => start('Login'),
  'Start to the tabs, signed in': () => start('Cinder Siege 2', 'demo'),
};

const RUNS = 5;

/** Notes when a text is first in the page. */
const whenShown = (text: string) => `
  globalThis.shownAt = new Promise(resolve => {
    const observer = new MutationObserver(() => {
      if (!document.getElementById('root')?.textContent.includes('${text}')) return;
      observer.disconnect();
      resolve(performance.now());
    });
    observer.observe(document, {childList: true, subtree: true});
  });`;

const start = (text: string, as?: string) =>
  inBrowser(async ({openApp}) => {
    const times: number[] = [];
    let own = 0;
    for (let run = 0; run < RUNS; run++) {
      const page = await openApp('/', {as, probe: MODULE_PROBE + whenShown(text)});
      times.push(await page.evaluate<number>('shownAt'));
      await settle();
      own = (await loadedModules(page)).filter(path => path.startsWith('src/')).length;
      await page.context().close();
    }
    const median = times.sort((a, b) => a - b)[Math.floor(RUNS / 2)] ?? 0;
    return `${median.toFixed(0)} ms; ${own} of the app's modules have run`;
  });
