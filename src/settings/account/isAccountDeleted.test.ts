import {AxiosError} from 'axios';
import zelvanApi from '#/core/rest/zelvanApi';
import {endSession, getSessionNumber} from '#/core/store/session';
import {isAccountDeleted} from './isAccountDeleted';

const REFUSED = {error: 'invalid_token'};
const renewToken = async () => {
  zelvanApi.setAccessToken('new');
  return true;
};
const refuseRenewal = async () => {
  endSession();
  return false;
};

test.each<[string, answers: [number, object?][], renewal: () => Promise<boolean>, gone: boolean]>([
  ['answers', [[200]], refuseRenewal, false],
  ['had a token that ran out', [[401, REFUSED], [200]], renewToken, false],
  ['has a token that nobody can renew now', [[401, REFUSED]], async () => false, false],
  ['cannot be asked', [[0]], refuseRenewal, false],
  ['has lost its login', [[401, REFUSED]], refuseRenewal, true],
  ['is unknown', [[404]], refuseRenewal, true],
])('an account that %s', async (_, answers, replaceToken, isGone) => {
  zelvanApi.setAccessToken('old');
  zelvanApi.configure({replaceToken});
  zelvanApi.setAdapter(async config => {
    const [status, data = {payload: {}}] = answers.shift() ?? [0];
    const response = {status, data, statusText: '', headers: {}, config};
    if (status === 200) return response;
    throw new AxiosError('Failed', 'ECONNABORTED', config, {}, status ? response : undefined);
  });
  expect(await isAccountDeleted(getSessionNumber(), 'old')).toBe(isGone);
});
