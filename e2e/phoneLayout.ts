import {join} from 'node:path';
import {buildSync} from 'esbuild';
import type {Page} from 'playwright-core';
import en from '../catalogs/en.json';

/** Loads phoneLayout.page.ts into a page. Its exports are then available as `phoneLayout`. */
export async function injectPhoneLayout(page: Page): Promise<void> {
  if (await page.evaluate(() => 'phoneLayout' in globalThis)) return;
  const {outputFiles} = buildSync({
    entryPoints: [join(__dirname, 'phoneLayout.page.ts')],
    bundle: true,
    write: false,
    format: 'iife',
    globalName: 'phoneLayout',
  });
  await page.addScriptTag({content: outputFiles[0]?.text});
}

/** Returns the app's texts in another language, keyed by the English text. */
export function getTranslations(language: string): Record<string, string> {
  const catalog: typeof en = require(`../catalogs/${language}.json`);
  const keys = Object.keys(en) as (keyof typeof en)[];
  return Object.fromEntries(keys.map(key => [en[key], catalog[key]]));
}
