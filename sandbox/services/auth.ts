/*
 * Issues tokens for three OAuth grant types and changes passwords. The token route wraps its
 * handler, so that an HttpError gets the OAuth format before the router sees it. The password
 * route isn't wrapped and uses the shared error format.
 */
import {type Handler, HttpError, type Router} from '../http';
import type {World} from '../world/world';

/** Sends errors in the OAuth format, which the platform's other services don't use. */
const withOAuthErrors =
  (handler: Handler): Handler =>
  async request => {
    try {
      // `await` is needed here, because without it a rejected promise would leave the function
      // without reaching the `catch`.
      return await handler(request);
    } catch (error) {
      // Other errors go on to the router, which logs them and answers with a 500.
      if (!(error instanceof HttpError)) throw error;
      return {status: error.status, body: {error: error.code, error_description: error.message}};
    }
  };

export function addAuthService(router: Router, world: World): void {
  const handleGrant: Handler = ({headers, body}) => {
    if (!headers.authorization?.startsWith('Basic ')) throw new HttpError(401, 'invalid_client');
    switch (body.grant_type) {
      case 'authorization_code':
        return {body: world.logins.redeemCode(body.code)};
      case 'refresh_token':
        return {body: world.logins.redeemRefreshToken(body.refresh_token)};
      case 'password': {
        const player = [...world.players.values()].find(({email}) => email === body.username);
        if (player && world.accounts.isPasswordCorrect(player, body.password)) {
          return {body: world.logins.issueTokens(player.id)};
        }
        // Returned instead of thrown, so the wrapper leaves this body with its `error_code` as it
        // is.
        return {status: 401, body: {error_code: 'AUTH_1', message: 'Wrong name or password'}};
      }
      default:
        throw new HttpError(400, 'unsupported_grant_type');
    }
  };
  router.post('/auth/v1/oauth/token', withOAuthErrors(handleGrant));

  router.put('/auth/v1/api/password', request => {
    const {user_id, old_password, new_password, new_password_confirm} = request.body;
    // This path has no `:id`, so the owner's id is taken from the body.
    const player = world.authorizeOwner(request, user_id);
    world.accounts.changePassword(player, old_password, new_password, new_password_confirm);
    return {body: {}};
  });
}
