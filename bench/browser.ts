import type {Locator, Page} from 'playwright-core';
import prepare from '../e2e/prepare';
import {type Stage, startStage} from '../e2e/stage';
import {settle} from './measure';

declare let draws: Record<string, number> | undefined;

/** React tells this hook of every commit. A view has drawn if it is new, or has its flag 1. */
const DRAW_COUNTER = `
  globalThis.draws = undefined;
  function countDraws(fiber) {
    for (; fiber; fiber = fiber.sibling) {
      const name = fiber.type?.name ?? fiber.type?.render?.name;
      if (name && (!fiber.alternate || fiber.flags & 1)) draws[name] = (draws[name] ?? 0) + 1;
      if (fiber.child !== fiber.alternate?.child) countDraws(fiber.child);
    }
  }
  globalThis.__REACT_DEVTOOLS_GLOBAL_HOOK__ = {
    supportsFiber: true,
    inject: () => 1,
    onCommitFiberRoot: (_, root) => draws && countDraws(root.current),
  };`;

/** In px for each turn of the wheel: faster than anybody reads. */
const STRIDE = 300;

/** Measures on the exported app, with a sandbox of its own. */
export async function inBrowser(measure: (stage: Stage) => Promise<string>): Promise<string> {
  prepare();
  const stage = await startStage(DRAW_COUNTER);
  try {
    return await measure(stage);
  } finally {
    await stage.close();
  }
}

/** How often the views of these names, and all views, are drawn for what happens. */
export async function countDraws(page: Page, views: string[], happen: () => unknown) {
  await settle();
  await page.evaluate(() => {
    draws = {};
  });
  await happen();
  await settle();
  const counts = await page.evaluate(() => draws ?? {});
  const all = Object.values(counts).reduce((sum, count) => sum + count, 0);
  return `${views.map(name => `${name} ${counts[name] ?? 0}`).join(', ')}  (all views ${all})`;
}

/** What holds the browser up for 50 ms or more while something happens. */
export async function longTasks(page: Page, happen: () => unknown): Promise<string> {
  await settle();
  const tasks = await page.evaluateHandle(() => {
    const found: number[] = [];
    new PerformanceObserver(list =>
      found.push(...list.getEntries().map(({duration}) => duration)),
    ).observe({type: 'longtask'});
    return found;
  });
  await happen();
  const found = await tasks.jsonValue();
  return `${found.length}  (the longest ${Math.max(0, ...found)} ms)`;
}

/** Turns the wheel over one row until another is there; upwards with a `direction` of -1. */
export async function scroll(from: Locator, to: Locator, direction = 1): Promise<void> {
  await from.hover();
  while (!(await to.isVisible())) await from.page().mouse.wheel(0, direction * STRIDE);
}
