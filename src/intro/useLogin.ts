import {useEffect, useState} from 'react';
import {getLoginPageClient, getOAuthClient} from '#/auth/oauthClient';
import {authWithPassword} from '#/auth/tokens/actions';
import {getSetting} from '#/core/config/settings';
import logger from '#/core/log/logger';
import {type AppDispatch, useAppDispatch} from '#/core/store/hooks';
import {authBrowser} from '#/platform/authBrowser';
import {links} from '#/platform/links';
import {expectLoginAnswer, takeLoginAnswer} from './loginAnswer';
import {type LoginPage, loginPageUrl} from './loginPage';

/** Shows a page above the app. Resolves with the address at which it ended, if it did so here. */
async function showPage(url: string, redirectUrl: string): Promise<string | undefined> {
  try {
    if (!(await authBrowser.isAvailable())) throw new Error('No in-app browser');
    return (await authBrowser.open(url, redirectUrl)).url;
  } catch (error) {
    // The phone's own browser does as well: its answer comes as a link.
    logger.warn(error);
    await links.open(url);
    return undefined;
  }
}

async function signInThrough(page: LoginPage, dispatch: AppDispatch): Promise<void> {
  const {client_id, redirectUrl} = getLoginPageClient();
  const url = loginPageUrl(page, client_id, await expectLoginAnswer());
  const answer = await showPage(url, redirectUrl);
  if (answer) await takeLoginAnswer(answer, dispatch, {isResult: true});
}

/** Opens the platform's login and sign-up pages, and signs in with what they answer. */
export function useLogin() {
  const [openPage, setOpenPage] = useState<LoginPage>();
  const dispatch = useAppDispatch();

  useEffect(() => {
    const take = (url: string | null) => {
      if (url) takeLoginAnswer(url, dispatch).catch(logger.error);
    };
    links.getInitialUrl().then(take, logger.error);
    return links.onUrl(take);
  }, [dispatch]);

  const open = async (page: LoginPage) => {
    setOpenPage(page);
    await signInThrough(page, dispatch).catch(logger.error);
    setOpenPage(undefined);
  };

  return {
    openLogin: () => open('login'),
    openSignUp: () => open('signup'),
    /** Signs in as the account that test builds bring along. */
    bypassLogin: () =>
      dispatch(
        authWithPassword({
          username: getSetting('__TEST_EMAIL__'),
          password: getSetting('__TEST_PASSWORD__'),
          ...getOAuthClient(),
        }),
      ),
    isLoggingIn: openPage === 'login',
    isSigningUp: openPage === 'signup',
  };
}
