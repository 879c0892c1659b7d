import {type Handler, Refusal, type Router} from '../http';
import type {World} from '../world/world';

/** Refuses as every OAuth service does, not as the platform's others do. */
const inOAuthForm =
  (handler: Handler): Handler =>
  async call => {
    try {
      return await handler(call);
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return {status: error.status, body: {error: error.code, error_description: error.message}};
    }
  };

export function addAuthService(router: Router, world: World): void {
  const grant: Handler = ({headers, body}) => {
    if (!headers.authorization?.startsWith('Basic ')) throw new Refusal(401, 'invalid_client');
    switch (body.grant_type) {
      case 'authorization_code':
        return {body: world.logins.redeemCode(body.code)};
      case 'refresh_token':
        return {body: world.logins.refresh(body.refresh_token)};
      case 'password': {
        const player = [...world.players.values()].find(({email}) => email === body.username);
        if (player && world.accounts.hasPassword(player, body.password)) {
          return {body: world.logins.grant(player.id)};
        }
        return {status: 401, body: {error_code: 'AUTH_1', message: 'Wrong name or password'}};
      }
      default:
        throw new Refusal(400, 'unsupported_grant_type');
    }
  };
  router.post('/auth/v1/oauth/token', inOAuthForm(grant));

  router.put('/auth/v1/api/password', call => {
    const {user_id, old_password, new_password, new_password_confirm} = call.body;
    const player = world.owner(call, user_id);
    world.accounts.changePassword(player, old_password, new_password, new_password_confirm);
    return {body: {}};
  });
}
