/*
 * Checks the comparison of version numbers, including when it logs an error, and the links to the
 * stores.
 */
import logger from '#/core/log/logger';
import {getStoreLink, isOlderVersion} from './versionDocument';

/**
 * Keeps the expected errors out of the output and counts them.
 */
const log = jest.spyOn(logger, 'error').mockImplementation();

// "1.10.0" is newer than "1.9.6" because parts are compared as numbers, not as text. "1.9.6-beta"
// counts as "1.9.6".
test.each([
  ['1.9.6', '1.9.6', false],
  ['1.9.5', '1.9.6', true],
  ['2.0.0', '1.9.6', false],
  ['1.10.0', '1.9.6', false],
  ['1.9.6', '1.10.0', true],
  ['1.9', '1.9.1', false],
  ['1.9', '1.10.1', true],
  ['1.9.6.1', '1.9.6', false],
  ['1.9.6-beta', '1.9.6', false],
])('compares versions: %s is older than %s: %s', (installed, minimum, expected) => {
  expect(isOlderVersion(installed, minimum)).toBe(expected);
  const haveSameForm = installed.split('.').length === minimum.split('.').length;
  expect(log).toHaveBeenCalledTimes(haveSameForm ? 0 : 1);
  // The spy is shared by all rows, so its count must start again at 0.
  log.mockClear();
});

test('returns the link to the app in each store', () => {
  const document = {
    minimumVersion: '1',
    iosLink: 'itms-apps://apps',
    iosId: 'id1',
    androidLink: 'market://details',
    androidId: 'com.zelvan.app',
  };
  expect(getStoreLink(document, 'ios')).toBe('itms-apps://apps/id1');
  expect(getStoreLink(document, 'android')).toBe('market://details?id=com.zelvan.app');
  expect(getStoreLink({minimumVersion: '1', iosLink: 'itms-apps://apps'}, 'ios')).toBeNull();
});
