/*
 * Pins down where a description preview is cut, and which country flags are chosen in which order.
 */
import {chooseFlags, truncateDescription} from './texts';

test.each([
  ['x'.repeat(200), 'x'.repeat(200)],
  ['x'.repeat(201), `${'x'.repeat(200)}\u200B\u200B...`],
  [`one two ${'x'.repeat(200)}`, 'one two\u200B\u200B...'],
])('truncates a description after 200 characters, at a space if possible (%#)', (text, shown) => {
  expect(truncateDescription(text)).toBe(shown);
});

// In the last case, QQ is skipped because it has no flag picture, and four of the six countries
// are shown, which leaves 2.
test.each([
  ['BR PT', 'de', 'BR PT', 0],
  ['BR PT', 'pt', 'PT BR', 0],
  ['BR PT ES FR IT DE', 'de', 'DE BR PT ES FR', 1],
  ['QQ PT ES FR IT DE', undefined, 'PT ES FR IT', 2],
])('selects flags from %s for a user from %s', (allowed, own, shown, more) => {
  expect(chooseFlags(allowed.split(' '), own)).toEqual({
    shownCodes: shown.split(' '),
    hiddenCount: more,
  });
});
