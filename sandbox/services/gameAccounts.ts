import type {Control} from '../control';
import {escapeHtml, HTML} from '../html';
import {type Call, Refusal, type Router} from '../http';
import {PLATFORM} from '../world/gameAccounts';
import {GAMES} from '../world/story';
import type {World} from '../world/world';
import {type OAuthClients, PAGE_STYLE} from './login';
import {signedIn} from './signedIn';

const V1 = '/account-integration/v1';
const SIGN_IN_PAGE = '/platform-sign-in';
const APP = 'com.zelvan.mobile://open-id';

function signInPage(returnTo: string, code: string): string {
  const reply = `${returnTo}#${new URLSearchParams({token_type: PLATFORM, code})}`;
  const button = (label: string, href: string) =>
    `<button type="button" data-href="${escapeHtml(href)}" onclick="location.href = this.dataset.href">${label}</button>`;
  return `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>Platform sign-in</title>${PAGE_STYLE}
<form><h1>Let ZELVAN in?</h1>
  ${button('Sign in', reply)}${button('Sign in with a private profile', `${reply}&profile=private`)}
</form></html>`;
}

export function addGameAccountServices(
  router: Router,
  world: World,
  control: Control,
  clients: OAuthClients,
): void {
  const {gameAccounts} = world;
  const answer = signedIn(world);

  function platformOf({params}: Call): string {
    if (params.platform !== PLATFORM)
      throw new Refusal(404, 'platform_not_found', 'No such platform');
    return PLATFORM;
  }

  router.get(
    '/account-integration/v2/games',
    answer(({query}, caller) => ({games: gameAccounts.games(caller, query.get('filter'))})),
  );
  router.get(
    `${V1}/platforms/:platform`,
    answer(call => {
      const id = platformOf(call);
      return {id, icon: world.pictures.crest({id})};
    }),
  );
  for (const operation of ['register', 'refresh'] as const) {
    router.get(
      `${V1}/platforms/:platform/${operation}`,
      answer((call, caller) => {
        platformOf(call);
        return {
          redirect: `${world.url}${SIGN_IN_PAGE}?code=${gameAccounts.beginSignIn(caller, operation)}`,
        };
      }),
    );
  }
  // No browser opens the app's own scheme: there the page returns to where the login does.
  router.get(SIGN_IN_PAGE, ({query}) => {
    const webPage = Object.values(clients).find(address => address === query.get('return_to'));
    return {
      headers: HTML,
      body: signInPage(webPage ? `${webPage}?open-id` : APP, query.get('code') ?? ''),
    };
  });
  router.get(
    `${V1}/platforms/:platform/redirect`,
    answer(({query}, caller) =>
      gameAccounts.endSignIn(caller, query.get('code') ?? '', query.get('profile') === 'private'),
    ),
  );
  for (const operation of ['register', 'updategameprofile'] as const) {
    router.post(
      `${V1}/games/:game/${operation}`,
      answer(({params, body}, caller) => {
        gameAccounts.link(caller, params.game ?? '', operation, body);
        return {};
      }),
    );
  }

  router.put('/profile/v1/me/games/:game/region', call => {
    const {game = ''} = call.params;
    const {zelvan_elo: elo, ...account} = gameAccounts.moveTo(
      world.caller(call),
      game,
      call.body.region,
    );
    return {
      body: {...account, game, elo, region_updated_by_user_at: new Date(world.now()).toISOString()},
    };
  });
  router.delete('/profile/v1/me/platforms/:platform', call => {
    delete world.caller(call).platforms[platformOf(call)];
    return {body: {}};
  });

  const group = 'Game accounts';
  control.button({
    group,
    label: `Unlink ${GAMES.siege.shortName}`,
    path: 'game-accounts/unlink',
    press: player => {
      delete player.games[GAMES.siege.id];
      return `${player.nickname} can link it anew once the app has been away.`;
    },
  });
  control.button({
    group,
    label: 'Let my platform sign-in expire',
    path: 'game-accounts/expire',
    press: player => {
      gameAccounts.expire(player);
      return `The next link of ${player.nickname} through the platform asks for a new sign-in.`;
    },
  });
}
