import {getLoginPageClient} from '#/auth/oauthClient';
import {authWithAuthCode} from '#/auth/tokens/actions';
import logger from '#/core/log/logger';
import type {AppDispatch} from '#/core/store/hooks';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {randomId} from '#/platform/random';
import {parseLoginCode} from './loginPage';

/**
 * The storage key for the `state` parameter of the open login page. The phone can close the app
 * while the browser is open. The redirect then arrives after the next start, and the app needs the
 * stored value to check it.
 */
const PENDING_LOGIN_KEY = 'pendingLogin';

let pendingState: string | undefined;
let handledState: string | undefined;

/**
 * Returns the `state` parameter for a login page. Only redirects with this value are accepted. The
 * value stays the same until a redirect was handled, because Android can show an earlier login page
 * again instead of opening a new one.
 */
export async function createLoginState(): Promise<string> {
  const previousState =
    pendingState ?? (await keyValueStorage.get(PENDING_LOGIN_KEY).catch(() => null));
  const state = previousState && previousState !== handledState ? previousState : randomId();
  pendingState = state;
  // Only log storage errors, because the stored value is needed only if the phone closes the app
  // while the login page is open.
  await keyValueStorage.set(PENDING_LOGIN_KEY, state).catch(logger.warn);
  return state;
}

/**
 * Signs in with the code from a redirect. The same redirect can arrive twice: as the result of the
 * login page, and as a link. Only the first valid one is used.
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
    // On Android, the redirect arrives as a link first, and then as the page's result. If the link
    // is invalid, only log a warning, because the result might still be valid.
    (isResult ? logger.error : logger.warn)('code is undefined');
    return;
  }
  handledState = state;
  dispatch(authWithAuthCode({...client, code}));
  await keyValueStorage.remove(PENDING_LOGIN_KEY);
}
