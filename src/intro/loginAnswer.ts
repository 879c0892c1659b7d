import {getLoginPageClient} from '#/auth/oauthClient';
import {authWithAuthCode} from '#/auth/tokens/actions';
import logger from '#/core/log/logger';
import type {AppDispatch} from '#/core/store/hooks';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {randomId} from '#/platform/random';
import {readLoginCode} from './loginPage';

/**
 * What the open login page will be answered with. It is kept on the device, since a phone may end
 * the app while its browser is in front, and hand the answer to the next start.
 */
const PENDING = 'pendingLogin';

let expected: string | undefined;
let answered: string | undefined;

/**
 * Begins a login: only an answer that names the returned text counts from now on. Until there is one
 * the text stays, since Android brings back a page that was left instead of opening the new one.
 */
export async function expectLoginAnswer(): Promise<string> {
  const left = expected ?? (await keyValueStorage.get(PENDING).catch(() => null));
  const state = left && left !== answered ? left : randomId();
  expected = state;
  // A phone that can store nothing more can sign in all the same, as long as it keeps the app.
  await keyValueStorage.set(PENDING, state).catch(logger.warn);
  return state;
}

/**
 * Signs in with the code of a redirect. The same redirect may arrive twice, as the result of the
 * page and as a link: it counts once.
 */
export async function takeLoginAnswer(
  url: string,
  dispatch: AppDispatch,
  {isResult = false} = {},
): Promise<void> {
  const {redirectUrl, ...client} = getLoginPageClient();
  if (!redirectUrl || !url.startsWith(redirectUrl)) return;
  const state = expected ?? (await keyValueStorage.get(PENDING));
  if (!state || state === answered) return;
  const code = readLoginCode(url, {redirectUrl, state, isResult});
  if (!code) {
    // On Android the result comes as a link too, a moment earlier.
    (isResult ? logger.error : logger.warn)('code is undefined');
    return;
  }
  answered = state;
  dispatch(authWithAuthCode({...client, code}));
  await keyValueStorage.remove(PENDING);
}
