import {readdirSync} from 'node:fs';
import {parse} from 'node:path';
import {allVisits} from '../tests/visit';
import {openAs, sandbox} from './phone';
import {bringPhoneLayout, wordsOf} from './phoneLayout';
import type * as inPage from './phoneLayout.page';
import {visit} from './player';

declare const phoneLayout: typeof inPage;

const SETTINGS: Record<string, inPage.Setting> = {
  'in English': {},
  'in Russian': {words: wordsOf('ru')},
  'with text at 160 %': {textScale: 1.6},
};
/** In px. What differs less is rounded in another way. */
const LIMIT = 4;
/** What is laid out by its own size learns that only once it is drawn. */
const PATIENCE_MS = 3000;

const COMPONENTS = new Set(
  readdirSync('src', {recursive: true, encoding: 'utf8'}).map(path => parse(path).name),
);

const say = ({left, top, width, height}: inPage.Box) =>
  `${[width, height].map(Math.round).join(' x ')} at ${[left, top].map(Math.round).join(', ')}`;

function describeFault({owners, text, phone, browser}: inPage.Difference): string {
  const own = owners.filter(name => COMPONENTS.has(name)).slice(0, 4);
  return `${own.join(' in ')} "${text.slice(0, 40)}" is ${say(phone)} on phones, ${say(browser)} in browsers`;
}

// `WITH=phone npm run look -- ROUTE` shows both.
test('phones lay every screen out as browsers do', async () => {
  const page = await openAs('demo', {isIPhone: true, reducesMotion: true});
  await page.setViewportSize({width: 360, height: 800});
  await bringPhoneLayout(page);
  const given = await page.evaluateHandle(handed => handed, [
    Object.values(SETTINGS),
    LIMIT,
  ] as const);
  const compare = () => page.evaluate(args => phoneLayout.compare(...args), given);

  const faults: string[] = [];
  for (const one of allVisits())
    await visit(page, sandbox, one, async title => {
      const end = Date.now() + PATIENCE_MS;
      let found = await compare();
      while (found.some(({length}) => length > 0) && Date.now() < end) found = await compare();
      for (const [index, setting] of Object.keys(SETTINGS).entries())
        for (const fault of found[index] ?? [])
          faults.push(`${title}, ${setting}: ${describeFault(fault)}`);
    });
  expect([...new Set(faults)]).toEqual([]);
});
