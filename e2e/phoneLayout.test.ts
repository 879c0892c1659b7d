/*
 * Walks through the visits from getAllVisits in one page and collects faults: boxes that differ
 * between the phone and browser layouts, buttons covered by the home indicator, and screens with
 * several titles. The comparison runs inside the page, so injectPhoneLayout must come before the
 * first check. Faults are gathered as text and asserted together at the end, so one bad screen
 * doesn't hide the others.
 */
import {readdirSync} from 'node:fs';
import {parse} from 'node:path';
import {getAllVisits} from '../tests/visit';
import {openVisit} from './pageActions';
import {getTranslations, injectPhoneLayout} from './phoneLayout';
import type * as inPage from './phoneLayout.page';
import {openAppAs, sandbox} from './setup';

declare const phoneLayout: typeof inPage;

/**
 * The order counts: only the values go to the page, and the test matches the results to these keys
 * by index.
 */
const DISPLAY_SETTINGS: Record<string, inPage.DisplaySetting> = {
  'in English': {},
  'in Russian': {translations: getTranslations('ru')},
  'with text at 160 %': {textScale: 1.6},
};
/** In pixels. Smaller differences are caused by rounding. */
const LIMIT = 4;
/** The height of an iPhone's home indicator, in pixels. */
const BOTTOM_INSET = 34;
/** Some views need a moment, because they measure themselves and then change their layout. */
const LAYOUT_TIMEOUT_MS = 3000;

/**
 * File and folder names without their last extension. They limit the owners in a fault's
 * description to names that occur in the app's own source.
 */
const COMPONENTS = new Set(
  readdirSync('src', {recursive: true, encoding: 'utf8'}).map(path => parse(path).name),
);

const formatBox = ({left, top, width, height}: inPage.Box) =>
  `${[width, height].map(Math.round).join(' x ')} at ${[left, top].map(Math.round).join(', ')}`;

function describeFault({owners, text, phone, browser}: inPage.Difference): string {
  const componentNames = owners.filter(name => COMPONENTS.has(name)).slice(0, 4);
  return `${componentNames.join(' in ')} "${text.slice(0, 40)}" is ${formatBox(phone)} on phones, ${formatBox(browser)} in browsers`;
}

// To see the two layouts of a screen side by side, run `WITH=phone npm run look -- ROUTE`.
test('every screen has the same layout on phones as in browsers, at most one title, and no button at the bottom edge', async () => {
  const page = await openAppAs('demo', {isIPhone: true, hasReducedMotion: true});
  await page.setViewportSize({width: 360, height: 800});
  await injectPhoneLayout(page);
  // The handle keeps the arguments, including the translations, in the page, so repeated checks
  // don't have to send them again.
  const checkArgs = await page.evaluateHandle(args => args, [
    Object.values(DISPLAY_SETTINGS),
    LIMIT,
    BOTTOM_INSET,
  ] as const);
  const check = () =>
    page.evaluate(
      async ([settings, limit, inset]) => ({
        differences: await phoneLayout.compareLayouts(settings, limit),
        buttonsAtEdge: phoneLayout.findButtonsAtBottomEdge(inset),
      }),
      checkArgs,
    );

  const faults: string[] = [];
  for (const visit of getAllVisits())
    await openVisit(page, sandbox, visit, async title => {
      const end = Date.now() + LAYOUT_TIMEOUT_MS;
      let result = await check();
      const hasFaults = () =>
        [...result.differences, result.buttonsAtEdge].some(({length}) => length > 0);
      // hasFaults reads the reassigned `result`, so a fault counts only if it is still there in
      // the last check, after up to 3 seconds.
      while (hasFaults() && Date.now() < end) result = await check();
      const {differences, buttonsAtEdge} = result;
      for (const name of buttonsAtEdge)
        faults.push(`${title}: the home indicator covers the button "${name}"`);
      for (const [index, setting] of Object.keys(DISPLAY_SETTINGS).entries())
        for (const fault of differences[index] ?? [])
          faults.push(`${title}, ${setting}: ${describeFault(fault)}`);
      const titles = await page
        .getByRole('main')
        .getByRole('heading', {level: 1})
        .allTextContents();
      if (titles.length > 1) faults.push(`${title} has the titles ${titles.join(', ')}`);
    });
  expect([...new Set(faults)]).toEqual([]);
});
