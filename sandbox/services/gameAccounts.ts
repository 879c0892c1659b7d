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
/** Plays a game's own app. */
const IN_GAME = '/in-game';
const APP = 'com.zelvan.mobile://open-id';

function page(title: string, question: string, answers: Record<string, string>): string {
  const buttons = Object.entries(answers).map(
    ([label, href]) =>
      `<button type="button" data-href="${escapeHtml(href)}" onclick="location.href = this.dataset.href">${label}</button>`,
  );
  return `<!doctype html>
<html lang="en"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title}</title>${PAGE_STYLE}
<form><h1>${question}</h1>
  ${buttons.join('')}
</form></html>`;
}

function signInPage(returnTo: string, code: string): string {
  const reply = `${returnTo}#${new URLSearchParams({token_type: PLATFORM, code})}`;
  return page('Platform sign-in', 'Let ZELVAN in?', {
    'Sign in': reply,
    'Sign in with a private profile': `${reply}&profile=private`,
  });
}

function inGamePage(code: string): string {
  const answer = (value: string) => `?${new URLSearchParams({code, answer: value})}`;
  return page('The game', 'Link this account to ZELVAN?', {Yes: answer('yes'), No: answer('no')});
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
        const code = gameAccounts.link(caller, params.game ?? '', operation, body);
        return code ? {redirect: `${world.url}${IN_GAME}?code=${code}`} : {};
      }),
    );
  }
  router.get(IN_GAME, ({query}) => {
    const code = query.get('code') ?? '';
    const answer = query.get('answer');
    if (answer) gameAccounts.answerInGame(code, answer === 'yes');
    return {
      headers: HTML,
      body: answer ? page('The game', 'Back to ZELVAN', {}) : inGamePage(code),
    };
  });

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
