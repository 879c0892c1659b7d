/*
 * Compares the image records with the files on disk and with fixed counts, so adding or removing
 * an image can require a change here.
 */
import {readdirSync} from 'node:fs';
import {appIcons} from './appIcons';
import {countryFlags} from './countryFlags';

test('`appIcons` has a key for every image file, and a file for every key', () => {
  // Turns file names into keys: `Icon-Close.png` would become `icon_close`. Only `icon_antiCheat`
  // keeps its capital letter.
  const keys = readdirSync('src/assets/images', {withFileTypes: true})
    .filter(entry => entry.isFile())
    .map(({name}) => name.replace(/\.\w+$/, '').replaceAll('-', '_'))
    .map(name => (name === 'icon_antiCheat' ? name : name.toLowerCase()));
  expect(Object.keys(appIcons).sort()).toEqual(keys.sort());
  expect(keys.length).toBeGreaterThanOrEqual(96);
});

test('countries without a flag image get the fallback', () => {
  const {FALLBACK, MW, GB, XK, PF} = countryFlags;
  // With 238 keys and 216 different images, 22 keys repeat an image, as `MW` repeats `FALLBACK`.
  expect(Object.keys(countryFlags)).toHaveLength(238);
  expect(new Set(Object.values(countryFlags)).size).toBe(216);
  expect(MW).toBe(FALLBACK);
  expect([GB, XK, PF]).toEqual([
    {testUri: expect.stringContaining('united_kingdom')},
    {testUri: expect.stringContaining('kosovo')},
    {testUri: expect.stringContaining('tahiti')},
  ]);
  expect(countryFlags).not.toHaveProperty('BL');
});
