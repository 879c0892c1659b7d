import type {Locator, Page} from 'playwright-core';
import prepare from '../e2e/prepare';
import {startTestEnvironment, type TestEnvironment} from '../e2e/testEnvironment';
import {waitUntilIdle} from './measure';

declare let renderCounts: Record<string, number> | undefined;

/** React calls this hook after each commit. A component has rendered if it is new or has flag 1. */
const RENDER_COUNTER = `
  globalThis.renderCounts = undefined;
  function countRenderedComponents(fiber) {
    for (; fiber; fiber = fiber.sibling) {
      const name = fiber.type?.name ?? fiber.type?.render?.name;
      if (name && (!fiber.alternate || fiber.flags & 1)) renderCounts[name] = (renderCounts[name] ?? 0) + 1;
      if (fiber.child !== fiber.alternate?.child) countRenderedComponents(fiber.child);
    }
  }
  globalThis.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, root) => renderCounts && countRenderedComponents(root.current),
  };`;

/** Pixels for each turn of the mouse wheel. Nobody reads so fast. */
const SCROLL_STEP = 300;

/** Runs a measurement on the exported app, in a browser and with its own sandbox. */
export async function runInBrowser(
  measure: (environment: TestEnvironment) => Promise<string>,
): Promise<string> {
  prepare();
  const environment = await startTestEnvironment(RENDER_COUNTER);
  try {
    return await measure(environment);
  } finally {
    await environment.close();
  }
}

/** Counts how often an action renders each of the given components, and all components together. */
export async function countRenders(page: Page, views: string[], action: () => unknown) {
  await waitUntilIdle();
  await page.evaluate(() => {
    renderCounts = {};
  });
  await action();
  await waitUntilIdle();
  const counts = await page.evaluate(() => renderCounts ?? {});
  const total = Object.values(counts).reduce((sum, count) => sum + count, 0);
  return `${views.map(name => `${name} ${counts[name] ?? 0}`).join(', ')}  (all components ${total})`;
}

/** Reports tasks that block the browser's main thread for 50 ms or more during an action. */
export async function measureLongTasks(page: Page, action: () => unknown): Promise<string> {
  await waitUntilIdle();
  const tasks = await page.evaluateHandle(() => {
    const found: number[] = [];
    new PerformanceObserver(list =>
      found.push(...list.getEntries().map(({duration}) => duration)),
    ).observe({type: 'longtask'});
    return found;
  });
  await action();
  const durations = await tasks.jsonValue();
  return `${durations.length}  (the longest ${Math.max(0, ...durations)} ms)`;
}

/** Scrolls with the mouse over a row until the target is visible, up if `direction` is -1. */
export async function scrollUntilVisible(
  hoveredRow: Locator,
  target: Locator,
  direction = 1,
): Promise<void> {
  await hoveredRow.hover();
  while (!(await target.isVisible()))
    await hoveredRow.page().mouse.wheel(0, direction * SCROLL_STEP);
}
