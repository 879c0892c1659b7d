import {useEffect, useState} from 'react';
import {getLoginPageClient, getOAuthClient} from '#/auth/oauthClient';
import {authWithPassword} from '#/auth/tokens/actions';
import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {type AppDispatch, useAppDispatch} from '#/core/store/hooks';
import {authBrowser} from '#/platform/authBrowser';
import {links} from '#/platform/links';
import {getLoginPageUrl, type LoginPage} from './loginPage';
import {createLoginState, handleLoginRedirect} from './loginRedirect';

/**
 * Shows a login page above the app and resolves to the redirect URL. Resolves to undefined if the
 * player closed the page, or if the redirect will arrive as a link.
 */
async function openLoginPage(url: string, redirectUrl: string): Promise<string | undefined> {
  try {
    if (!(await authBrowser.isAvailable())) throw new Error('No in-app browser');
    return (await authBrowser.open(url, redirectUrl)).url;
  } catch (error) {
    // Open the login page in the phone's browser instead. The redirect then arrives as a link,
    // which `useLogin` handles.
    logger.warn(error);
    await links.open(url);
    return undefined;
  }
}

async function signInWithPage(page: LoginPage, dispatch: AppDispatch): Promise<void> {
  const {client_id, redirectUrl} = getLoginPageClient();
  const url = getLoginPageUrl(page, client_id, await createLoginState());
  const redirectedUrl = await openLoginPage(url, redirectUrl);
  if (redirectedUrl) await handleLoginRedirect(redirectedUrl, dispatch, {isResult: true});
}

/** Opens the login or sign-up page, and signs the player in after the redirect to the app. */
export function useLogin() {
  const [pendingPage, setPendingPage] = useState<LoginPage>();
  const dispatch = useAppDispatch();

  useEffect(() => {
    const handleUrl = (url: string | null) => {
      if (url) handleLoginRedirect(url, dispatch).catch(logger.error);
    };
    links.getInitialUrl().then(handleUrl, logger.error);
    return links.onUrl(handleUrl);
  }, [dispatch]);

  const signIn = async (page: LoginPage) => {
    setPendingPage(page);
    await signInWithPage(page, dispatch).catch(logger.error);
    setPendingPage(undefined);
  };

  return {
    openLogin: () => signIn('login'),
    openSignUp: () => signIn('signup'),
    /** Signs in with the test account from the settings. Only test builds offer this. */
    bypassLogin: () =>
      dispatch(
        authWithPassword({
          username: getSetting('__TEST_EMAIL__'),
          password: getSetting('__TEST_PASSWORD__'),
          ...getOAuthClient(),
        }),
      ),
    isLoggingIn: pendingPage === 'login',
    isSigningUp: pendingPage === 'signup',
  };
}
