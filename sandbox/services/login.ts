import {escapeHtml, HTML, renderPageStart} from '../html';
import type {Router} from '../http';
import type {World} from '../world/world';

export interface OAuthClients {
  /** The URL to which the login page redirects after a sign-in, for each OAuth client. */
  [clientId: string]: string;
}

/** One year in seconds. The app also stays signed in when the browser is closed. */
const COOKIE_LIFETIME = 31_536_000;

export const PAGE_STYLE = `<style>
  body {margin: 0; min-height: 100vh; display: grid; place-content: center; background: #121212;
    color: #fff; font: 16px system-ui}
  form {display: grid; gap: 16px; width: min(320px, 84vw)}
  input, button {font: inherit; padding: 14px; border-radius: 4px; border: 1px solid #444;
    background: #1f1f1f; color: #fff}
  button {background: #ff5500; border: 0; font-weight: 600}
  p {color: #ff6b6b; margin: 0}
</style>`;

function renderLoginPage(
  action: string,
  query: URLSearchParams,
  nickname = 'demo',
  error = '',
): string {
  const hiddenInputs = [...query]
    .map(
      ([name, value]) =>
        `<input type="hidden" name="${escapeHtml(name)}" value="${escapeHtml(value)}">`,
    )
    .join('');
  return `${renderPageStart('ZELVAN login')}
${PAGE_STYLE}
<form method="post" action="${action}">
  <h1>ZELVAN</h1>${error && `<p role="alert">${escapeHtml(error)}</p>`}
  <input name="nickname" aria-label="Nickname" placeholder="Nickname" value="${escapeHtml(nickname)}">
  <input name="password" aria-label="Password" placeholder="Password" type="password">
  <button>Continue</button>${hiddenInputs}
</form>
<script>
  const field = document.querySelector('[name=${error ? 'password' : 'nickname'}]');
  field.focus();
  field.select();
</script></html>`;
}

/** Adds the login page. Players also use it to connect an organizer's app to their account. */
export function addLoginPage(router: Router, world: World, clients: OAuthClients): void {
  for (const path of ['/login', '/login/signup']) {
    router.get(path, ({query}) => ({headers: HTML, body: renderLoginPage(path, query)}));
    router.post(path, ({headers, body}) => {
      const {nickname = '', password, ...oauthParams} = body as Record<string, string>;
      const player = [...world.players.values()].find(
        other => other.nickname.toLowerCase() === nickname.toLowerCase(),
      );
      const redirect = clients[oauthParams.client_id ?? ''];
      const spaceId = world.organizers.findSpaceId(oauthParams.client_id);
      if (!redirect && !spaceId) return {status: 400, body: 'Unknown client'};
      if (!player || !world.accounts.isPasswordCorrect(player, password)) {
        const query = new URLSearchParams(oauthParams);
        return {
          status: 401,
          headers: HTML,
          body: renderLoginPage(path, query, nickname, 'Wrong name or password'),
        };
      }
      if (spaceId) {
        world.tournaments.completeAppSteps(spaceId, player.id);
        return {body: 'The app of the organizer is connected. You can close this page.'};
      }
      const [, port = ''] = headers.host?.split(':') ?? [];
      const redirectParams = new URLSearchParams({code: world.logins.createCode(player.id)});
      if (oauthParams.state) redirectParams.set('state', oauthParams.state);
      return {
        status: 303,
        headers: {
          Location: `${redirect}?${redirectParams}`,
          // The front page's buttons act for this player. The cookie's name contains the port,
          // because a second sandbox on another port would receive this cookie too.
          'Set-Cookie': `player${port}=${player.id}; Path=/; Max-Age=${COOKIE_LIFETIME}`,
        },
      };
    });
  }
}
