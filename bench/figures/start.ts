/*
 * Measures how long the app takes from navigation until a given text or game is on the page. A
 * script injected into the page creates the promise `shownAt`, which resolves with the page's own
 * clock, so delays between Node and the browser don't distort the time. Every run closes its
 * browser context, and the results are medians.
 */
import {getLoadedModules, MODULE_PROBE} from '../../e2e/probes';
import {runInBrowser} from '../browser';
import {type Figures, waitUntilIdle} from '../measure';

/**
 * The texts end up inside a single-quoted string in `createTextProbe`, so they must not contain a
 * single quote or a backslash.
 */
export const figures: Figures = {
  'Time from the start to the login page, in a browser': () => measureStart('Login'),
  'Time from the start to the tabs, signed in': () => measureStart('Cinder Siege 2', 'demo'),
  "Time from the start to the first tab's content, on a CPU slowed down 4 times": () =>
    measureStartToContent(),
};

/**
 * An odd number, so that the median is a measured value: the third of five sorted times.
 */
const RUNS = 5;

const formatMedian = (times: number[]) =>
  (times.sort((a, b) => a - b)[Math.floor(times.length / 2)] ?? 0).toFixed(0);

/** Returns a script that records when a text first appears on the page. */
const createTextProbe = (text: string) => `
  globalThis.shownAt = new Promise(resolve => {
    const observer = new MutationObserver(() => {
      if (!document.getElementById('root')?.textContent.includes('${text}')) return;
      observer.disconnect();
      resolve(performance.now());
    });
    observer.observe(document, {childList: true, subtree: true});
  });`;

const measureStart = (text: string, signedInAs?: string) =>
  runInBrowser(async ({openApp}) => {
    const times: number[] = [];
    let appModuleCount = 0;
    for (let run = 0; run < RUNS; run++) {
      const page = await openApp('/', {
        signedInAs,
        initScript: MODULE_PROBE + createTextProbe(text),
      });
      // `evaluate` waits for the promise. If the text has already appeared, it returns the
      // recorded time at once.
      times.push(await page.evaluate<number>('shownAt'));
      // Modules that load shortly after the text has appeared count too. Each run overwrites the
      // count, so the result shows that of the last run.
      await waitUntilIdle();
      appModuleCount = (await getLoadedModules(page)).filter(path =>
        path.startsWith('src/'),
      ).length;
      await page.context().close();
    }
    return `${formatMedian(times)} ms; ${appModuleCount} of the app's modules have run`;
  });

/** Records when a game of the library is first visible. Games in covered tabs don't count. */
const CONTENT_PROBE = `
  globalThis.shownAt = new Promise(resolve => {
    const look = () => {
      const games = document.querySelectorAll('[aria-label^="Cinder Siege 2"]');
      const isSeen = [...games].some(game => !game.closest('[aria-hidden=true]'));
      isSeen ? resolve(performance.now()) : requestAnimationFrame(look);
    };
    look();
  });`;

/** Measures the time until the first content on a slowed CPU, and the CPU time at full speed. */
const measureStartToContent = () =>
  runInBrowser(async ({openWindow}) => {
    const runs = {slowed: [] as number[], worked: [] as number[]};
    // Even runs are slowed and odd runs are not, which gives five of each. Alternating spreads
    // changes in the machine's load over both groups.
    for (let run = 0; run < 2 * RUNS; run++) {
      const isSlowed = run % 2 === 0;
      const page = await openWindow({signedInAs: 'demo', initScript: CONTENT_PROBE});
      const devtools = await page.context().newCDPSession(page);
      // Durations are measured in CPU time of the thread, so time spent waiting isn't included.
      await devtools.send('Performance.enable', {timeDomain: 'threadTicks'});
      if (isSlowed) await devtools.send('Emulation.setCPUThrottlingRate', {rate: 4});
      // Return as soon as the new document has begun. `shownAt` must be read from this document,
      // and the CPU must be slowed before it starts.
      await page.goto('/', {waitUntil: 'commit'});
      const shownAt = await page.evaluate<number>('shownAt');
      const {metrics} = await devtools.send('Performance.getMetrics');
      // `TaskDuration` is in seconds, hence the factor of 1000 below. It is read right after the
      // content appears, to leave out later work.
      const workMs = metrics.find(({name}) => name === 'TaskDuration')?.value ?? 0;
      if (isSlowed) runs.slowed.push(shownAt);
      else runs.worked.push(workMs * 1000);
      await page.context().close();
    }
    return `${formatMedian(runs.slowed)} ms; ${formatMedian(runs.worked)} ms of CPU time at full speed`;
  });
