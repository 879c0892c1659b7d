/*
 * Runs isAccountDeleted against a fake network adapter that plays back a list of answers. A row of
 * the table also picks what happens when the access token has to be renewed, since that decides
 * between a deleted account and a temporary failure.
 */
import {AxiosError} from 'axios';
import zelvanApi from '#/core/rest/zelvanApi';
import {endSession, getSessionNumber} from '#/core/store/session';
import {isAccountDeleted} from './isAccountDeleted';

const REFUSED = {error: 'invalid_token'};
const renewToken = async () => {
  zelvanApi.setAccessToken('new');
  return true;
};
/**
 * Ending the session changes the session number. The function compares that number before and
 * after its request, and takes the change as proof of the deletion.
 */
const refuseRenewal = async () => {
  endSession();
  return false;
};

test.each<[string, answers: [number, object?][], renewal: () => Promise<boolean>, gone: boolean]>([
  ['the account can be loaded', [[200]], refuseRenewal, false],
  ['the account can be loaded with a renewed token', [[401, REFUSED], [200]], renewToken, false],
  ["the token can't be renewed at the moment", [[401, REFUSED]], async () => false, false],
  ['the service sends no response', [[0]], refuseRenewal, false],
  ['the login was revoked', [[401, REFUSED]], refuseRenewal, true],
  ['the account is unknown', [[404]], refuseRenewal, true],
])('detects whether the account was deleted if %s', async (_, answers, replaceToken, isGone) => {
  zelvanApi.setAccessToken('old');
  zelvanApi.configure({replaceToken});
  zelvanApi.setAdapter(async config => {
    // Requests use up the answers in order. Once none are left, the status is 0, which stands for
    // no response.
    const [status, data = {payload: {}}] = answers.shift() ?? [0];
    const response = {status, data, statusText: '', headers: {}, config};
    if (status === 200) return response;
    throw new AxiosError('Failed', 'ECONNABORTED', config, {}, status ? response : undefined);
  });
  expect(await isAccountDeleted(getSessionNumber(), 'old')).toBe(isGone);
});
