/*
 * Feeds isAccountGone prepared server answers and checks its verdict. The titles complete the
 * sentence "an account that ...", and the last column is the expected result.
 */
import {AxiosError} from 'axios';
import zelvanApi from '#/core/rest/zelvanApi';
import {endSession, getSessionNumber} from '#/core/store/session';
import {isAccountGone} from './isAccountGone';

const REFUSED = {error: 'invalid_token'};
/**
 * Reports a successful renewal, so the refused request can be sent again. It then takes the second
 * answer of its row, the 200.
 */
const renewed = async () => {
  zelvanApi.setAccessToken('new');
  return true;
};
const turnedDown = async () => {
  endSession();
  return false;
};

test.each<[string, answers: [number, object?][], renewal: () => Promise<boolean>, gone: boolean]>([
  ['answers', [[200]], turnedDown, false],
  ['had a token that ran out', [[401, REFUSED], [200]], renewed, false],
  ['has a token that nobody can renew now', [[401, REFUSED]], async () => false, false],
  ['cannot be asked', [[0]], turnedDown, false],
  ['has lost its login', [[401, REFUSED]], turnedDown, true],
  ['is unknown', [[404]], turnedDown, true],
])('an account that %s', async (_, answers, replaceToken, isGone) => {
  zelvanApi.setAccessToken('old');
  zelvanApi.configure({replaceToken});
  zelvanApi.setAdapter(async config => {
    const [status, data = {payload: {}}] = answers.shift() ?? [0];
    const response = {status, data, statusText: '', headers: {}, config};
    if (status === 200) return response;
    // Status 0 leaves the error without a response, like a request that never reached the server.
    // The other statuses keep theirs, so that the code under test can read 401 or 404 from it.
    throw new AxiosError('Failed', 'ECONNABORTED', config, {}, status ? response : undefined);
  });
  expect(await isAccountGone(getSessionNumber(), 'old')).toBe(isGone);
});
