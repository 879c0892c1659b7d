import {chromium} from 'playwright-core';
import start from '../e2e/start';
import stop from '../e2e/stop';
import {findBrowser} from './browser.mjs';

/** In px for each turn of the wheel: faster than anybody reads. */
const STRIDE = 300;

/** What holds the browser up for 50 ms or more while a long list of rich texts is scrolled through. */
export async function measureScrolling(): Promise<string> {
  await start();
  const browser = await chromium.launch({executablePath: findBrowser()});
  try {
    const page = await browser.newPage({viewport: {width: 390, height: 844}});
    await page.goto(`http://localhost:${process.env.APP_PORT}/devtools/LongList`);
    await page.getByText('Player 1', {exact: true}).hover({timeout: 120_000});
    await page.waitForLoadState('networkidle');
    const longTasks = await page.evaluateHandle(() => {
      const found: number[] = [];
      new PerformanceObserver(list =>
        found.push(...list.getEntries().map(({duration}) => duration)),
      ).observe({type: 'longtask'});
      return found;
    });
    const last = page.getByText('Player 1000', {exact: true});
    while (!(await last.isVisible())) await page.mouse.wheel(0, STRIDE);
    const found = await longTasks.jsonValue();
    return `${found.length}  (the longest ${Math.max(0, ...found)} ms)`;
  } finally {
    await browser.close();
    await stop();
  }
}
