/*
 * Checks which linked accounts the selector lists, which hosts it shows and which URLs reach the
 * mocked opener.
 */
import type {RootState} from '#/app/rootReducer';
import {openExternalUrl} from '#/core/externalUrls';
import {openAccount, selectConnectedAccounts} from './connectedAccounts';

// The mock returns a promise because `openAccount` calls `.catch` on the result.
jest.mock('#/core/externalUrls', () => ({openExternalUrl: jest.fn(async () => true)}));

test('opens a connected account only if its URL is a web page', () => {
  const user = {
    streaming: {twitchId: '../x?y'},
    socials: {
      twitter: {value: ''},
      facebook: {value: 'tel:112'},
      youtube: {value: 'https://video.test/a'},
    },
  };
  // Steam is missing and Twitter is empty, so both are left out. "tel:112" is listed with the host
  // '' but never opened.
  const state = {users: {entities: {a: user}}} as unknown as RootState;
  const accounts = selectConnectedAccounts(state, {userId: 'a'});
  expect(accounts.map(({service}) => service)).toEqual(['twitch', 'facebook', 'youtube']);
  expect(accounts.map(({host}) => host)).toEqual([undefined, '', 'video.test']);
  accounts.forEach(openAccount);
  expect(jest.mocked(openExternalUrl).mock.calls).toEqual([
    ['https://www.twitch.tv/..%2Fx%3Fy'],
    ['https://video.test/a'],
  ]);
});
