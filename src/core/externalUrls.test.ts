/*
 * Checks that only addresses with an allowed scheme reach `links.open`, and that they arrive there
 * unchanged.
 */
import {links} from '#/platform/links';
import {openExternalUrl} from './externalUrls';

test.each([
  ['https://example.com/a', true],
  ['HTTP://example.com', true],
  ['mailto:a@example.com', true],
  ['tel:+123', true],
  ['intent://scan#Intent;S.url=https://example.com;end', false],
  ['file:///etc/hosts', false],
  ['content://contacts/people', false],
  ['sms:123', false],
  [' javascript:alert(1)//\nhttps://example.com', false],
])('openExternalUrl opens %j: %s', async (url, isOpened) => {
  // The platform accepts everything here, so a `false` can only come from the scheme check.
  jest.spyOn(links, 'canOpen').mockResolvedValue(true);
  const open = jest.spyOn(links, 'open').mockReset().mockResolvedValue();
  expect(await openExternalUrl(url)).toBe(isOpened);
  expect(open.mock.calls).toEqual(isOpened ? [[url]] : []);
});
