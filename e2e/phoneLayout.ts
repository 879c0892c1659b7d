import {join} from 'node:path';
import {buildSync} from 'esbuild';
import type {Page} from 'playwright-core';
import en from '../catalogs/en.json';

/** Puts the phones' layout engine into a page, as `phoneLayout`. */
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

/** The texts of the app in another language, by the English ones. */
export function getTranslations(language: string): Record<string, string> {
  const catalog: typeof en = require(`../catalogs/${language}.json`);
  const keys = Object.keys(en) as (keyof typeof en)[];
  return Object.fromEntries(keys.map(key => [en[key], catalog[key]]));
}
