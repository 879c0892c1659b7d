import type {Page} from 'playwright-core';
import {getAllVisits} from '../tests/visit';
import {endsBeforeTimeout, openVisit} from './pageActions';
import {openAppAs, sandbox} from './setup';

const PRESS_COUNT = 60;
/** The first visits of these routes also open a chat drawer and a sheet. */
const ROUTES = ['Home', 'Chats', 'Hub', 'Championship', 'Matchroom', 'ImagePreview'];

function isFocusVisible(): boolean {
  const {activeElement: element, body} = document;
  if (!element || element === body) return true;
  const {top, right, bottom, left, width, height} = element.getBoundingClientRect();
  const isOnScreen = top < innerHeight && left < innerWidth && bottom > 0 && right > 0;
  return (
    isOnScreen &&
    width > 0 &&
    height > 0 &&
    element.checkVisibility({opacityProperty: true, visibilityProperty: true}) &&
    !element.closest('[aria-hidden=true]')
  );
}

/** Presses Tab many times. Returns the first element that has the focus but stays invisible. */
async function findInvisibleFocus(page: Page): Promise<string | undefined> {
  for (let i = 0; i < PRESS_COUNT; i++) {
    await page.keyboard.press('Tab');
    // Elements of a screen that has just opened may still be fading in.
    const wait = page.waitForFunction(isFocusVisible, undefined, {timeout: 3000});
    if (!(await endsBeforeTimeout(wait)))
      return page.evaluate(() => document.activeElement?.outerHTML);
  }
  return undefined;
}

test('the Tab key reaches only visible elements', async () => {
  const page = await openAppAs();
  const faults: Record<string, string> = {};
  for (const name of ROUTES) {
    const firstVisit = getAllVisits().find(([route]) => route === name);
    if (!firstVisit) throw new Error(`There is no visit of ${name}`);
    const [route, visit, area] = firstVisit;
    // The Tab key scrolls Home, so the post whose author is pressed isn't rendered any more.
    const presses = name === 'Home' ? [] : visit.presses;
    await openVisit(page, sandbox, [route, {...visit, presses}, area], async title => {
      const element = await findInvisibleFocus(page);
      if (element) faults[title] = element;
    });
  }
  expect(faults).toEqual({});
});
