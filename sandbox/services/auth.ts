import {Refusal, type Router} from '../http';
import type {World} from '../world/world';

export function addAuthService(router: Router, world: World): void {
  router.post('/auth/v1/oauth/token', ({headers, body}) => {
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
  });

  router.put('/auth/v1/api/password', call => {
    const {user_id, old_password, new_password, new_password_confirm} = call.body;
    const player = world.owner(call, user_id);
    world.accounts.changePassword(player, old_password, new_password, new_password_confirm);
    return {body: {}};
  });
}
