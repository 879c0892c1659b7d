/*
 * Links players' game accounts through two round trips between the API and simulated web pages.
 * For the platform, `register` or `refresh` starts a sign-in and returns a page address with a
 * code; that page passes the code on to the app, and the `redirect` route finishes the sign-in
 * with it. For a game, linking may return a code for the in-game page, where the player answers
 * yes or no. `gameAccounts` creates the codes and receives them back, so it holds the state
 * between these steps.
 */
import type {Control} from '../control';
import {escapeHtml, HTML, renderPageStart} from '../html';
import {type ApiRequest, HttpError, type Router} from '../http';
import {PLATFORM} from '../world/gameAccounts';
import {GAMES} from '../world/story';
import type {World} from '../world/world';
import {createRequireAuth} from './createRequireAuth';
import {type OAuthClients, PAGE_STYLE} from './login';

const API_PATH = '/account-integration/v1';
const SIGN_IN_PATH = '/platform-sign-in';
/** This page simulates the game in which players confirm the link to their account. */
const IN_GAME_PATH = '/in-game';
const APP_REDIRECT_URL = 'com.zelvan.mobile://open-id';

function renderPage(title: string, question: string, linksByLabel: Record<string, string>): string {
  // The address sits in a data attribute and the click handler reads it from there. The HTML
  // parser undoes the escaping, so the browser opens exactly the `href` that was passed in.
  const buttons = Object.entries(linksByLabel).map(
    ([label, href]) =>
      `<button type="button" data-href="${escapeHtml(href)}" onclick="location.href = this.dataset.href">${label}</button>`,
  );
  return `${renderPageStart(title)}${PAGE_STYLE}
<form><h1>${question}</h1>
  ${buttons.join('')}
</form></html>`;
}

function renderSignInPage(redirectUrl: string, code: string): string {
  // The result travels in the fragment, as `#token_type=…&code=…`. The private variant below can
  // therefore simply append `&profile=private` as one more parameter.
  const successUrl = `${redirectUrl}#${new URLSearchParams({token_type: PLATFORM, code})}`;
  return renderPage('Platform sign-in', 'Allow ZELVAN to access your account?', {
    'Sign in': successUrl,
    'Sign in with a private profile': `${successUrl}&profile=private`,
  });
}

function renderInGamePage(code: string): string {
  // A link that starts with `?` keeps the current path and replaces the whole query, so the code
  // must be repeated beside the answer.
  const createAnswerLink = (value: string) => `?${new URLSearchParams({code, answer: value})}`;
  return renderPage('The game', 'Link this account to ZELVAN?', {
    Yes: createAnswerLink('yes'),
    No: createAnswerLink('no'),
  });
}

export function addGameAccountServices(
  router: Router,
  world: World,
  control: Control,
  clients: OAuthClients,
): void {
  const {gameAccounts} = world;
  const requireAuth = createRequireAuth(world);

  // Rejects all platforms but the one supported, with a 404. Handlers that need only this check
  // ignore the returned id.
  function requirePlatform({params}: ApiRequest): string {
    if (params.platform !== PLATFORM)
      throw new HttpError(404, 'platform_not_found', 'No such platform');
    return PLATFORM;
  }

  router.get(
    '/account-integration/v2/games',
    requireAuth(({query}, caller) => ({games: gameAccounts.getGames(caller, query.get('filter'))})),
  );
  router.get(
    `${API_PATH}/platforms/:platform`,
    requireAuth(request => {
      const id = requirePlatform(request);
      return {id, icon: world.pictures.getCrestUrl({id})};
    }),
  );
  // Both routes answer alike; only the operation handed to `startSignIn` differs.
  for (const operation of ['register', 'refresh'] as const) {
    router.get(
      `${API_PATH}/platforms/:platform/${operation}`,
      requireAuth((request, caller) => {
        requirePlatform(request);
        return {
          redirect: `${world.url}${SIGN_IN_PATH}?code=${gameAccounts.startSignIn(caller, operation)}`,
        };
      }),
    );
  }
  // Browsers can't open the app's URL scheme, so the page redirects to the login's URL there.
  router.get(SIGN_IN_PATH, ({query}) => {
    // `return_to` counts only if it equals a client's registered address exactly. Otherwise
    // `webPage` is undefined and the buttons lead to the app's URL scheme.
    const webPage = Object.values(clients).find(address => address === query.get('return_to'));
    return {
      headers: HTML,
      body: renderSignInPage(
        webPage ? `${webPage}?open-id` : APP_REDIRECT_URL,
        query.get('code') ?? '',
      ),
    };
  });
  router.get(
    `${API_PATH}/platforms/:platform/redirect`,
    requireAuth(({query}, caller) =>
      gameAccounts.finishSignIn(
        caller,
        query.get('code') ?? '',
        query.get('profile') === 'private',
      ),
    ),
  );
  for (const operation of ['register', 'updategameprofile'] as const) {
    router.post(
      `${API_PATH}/games/:game/${operation}`,
      requireAuth(({params, body}, caller) => {
        const code = gameAccounts.linkGame(caller, params.game ?? '', operation, body);
        // Without a code there is nothing to confirm in the game, so the payload is an empty
        // object and has no `redirect`.
        return code ? {redirect: `${world.url}${IN_GAME_PATH}?code=${code}`} : {};
      }),
    );
  }
  router.get(IN_GAME_PATH, ({query}) => {
    const code = query.get('code') ?? '';
    const answer = query.get('answer');
    // The first visit has no `answer` and only shows the question. Its buttons reload this page
    // with one, and any value other than `yes` is passed on as a refusal.
    if (answer) gameAccounts.confirmInGame(code, answer === 'yes');
    return {
      headers: HTML,
      body: answer ? renderPage('The game', 'Back to ZELVAN', {}) : renderInGamePage(code),
    };
  });

  router.put('/profile/v1/me/games/:game/region', request => {
    const {game = ''} = request.params;
    // Takes the rating out of the account so that the response carries it as `elo` and not under
    // its stored name.
    const {zelvan_elo: elo, ...account} = gameAccounts.changeRegion(
      world.authenticate(request),
      game,
      request.body.region,
    );
    return {
      body: {...account, game, elo, region_updated_by_user_at: new Date(world.now()).toISOString()},
    };
  });
  router.delete('/profile/v1/me/platforms/:platform', request => {
    // The left side is evaluated first, so the login is checked before the platform's name.
    delete world.authenticate(request).platforms[requirePlatform(request)];
    return {body: {}};
  });

  const group = 'Game accounts';
  control.addButton({
    group,
    label: `Unlink my ${GAMES.siege.shortName} account`,
    path: 'game-accounts/unlink',
    press: player => {
      // Removes just this game's entry and leaves the player's `platforms` as they are.
      delete player.games[GAMES.siege.id];
      return `${player.nickname} can link the account again after reloading the app.`;
    },
  });
  control.addButton({
    group,
    label: 'Expire my platform sign-in',
    path: 'game-accounts/expire',
    press: player => {
      gameAccounts.expireSignIn(player);
      return `${player.nickname} must sign in to the platform again to link the next game.`;
    },
  });
}
