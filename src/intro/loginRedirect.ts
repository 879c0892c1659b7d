import {getLoginPageClient} from '#/auth/oauthClient';
import {authWithAuthCode} from '#/auth/tokens/actions';
import logger from '#/core/log/logger';
import type {AppDispatch} from '#/core/store/hooks';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {randomId} from '#/platform/random';
import {parseLoginCode} from './loginPage';

/**
 * What the open login page will be answered with. It is kept on the device, since a phone may end
 * the app while its browser is in front, and hand the answer to the next start.
 */
const PENDING_LOGIN_KEY = 'pendingLogin';

let pendingState: string | undefined;
let handledState: string | undefined;

/**
 * Begins a login: only an answer that names the returned text counts from now on. Until there is one
 * the text stays, since Android brings back a page that was left instead of opening the new one.
 */
export async function createLoginState(): Promise<string> {
  const previousState =
    pendingState ?? (await keyValueStorage.get(PENDING_LOGIN_KEY).catch(() => null));
  const state = previousState && previousState !== handledState ? previousState : randomId();
  pendingState = state;
  // A phone that can store nothing more can sign in all the same, as long as it keeps the app.
  await keyValueStorage.set(PENDING_LOGIN_KEY, state).catch(logger.warn);
  return state;
}

/**
 * Signs in with the code of a redirect. The same redirect may arrive twice, as the result of the
 * page and as a link: it counts once.
 */
export async function handleLoginRedirect(
  url: string,
  dispatch: AppDispatch,
  {isResult = false} = {},
): Promise<void> {
  const {redirectUrl, ...client} = getLoginPageClient();
  if (!redirectUrl || !url.startsWith(redirectUrl)) return;
  const state = pendingState ?? (await keyValueStorage.get(PENDING_LOGIN_KEY));
  if (!state || state === handledState) return;
  const code = parseLoginCode(url, {redirectUrl, state, isResult});
  if (!code) {
    // On Android the result comes as a link too, a moment earlier.
    (isResult ? logger.error : logger.warn)('code is undefined');
    return;
  }
  handledState = state;
  dispatch(authWithAuthCode({...client, code}));
  await keyValueStorage.remove(PENDING_LOGIN_KEY);
}
