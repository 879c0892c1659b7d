import {Refusal, type Router} from '../http';
import type {World} from '../world/world';

/** What the verification mails of the sandbox say: there is nobody to read them. */
const EMAIL_CODE = '123456';

export function addUsersService(router: Router, world: World): void {
  router.get('/users/v1/sessions/me', call => ({body: {payload: world.caller(call)}}));

  router.post('/users/v1/verify-email', call => {
    const {id} = world.caller(call);
    if (call.body.id !== id) throw new Refusal(403, 'forbidden');
    if (!call.headers['x-zelvan-captcha-token']) throw new Refusal(400, 'captcha_required');
    return {body: {payload: {}}};
  });
  router.post('/users/v1/users/:id/email/verify', call => {
    const player = world.caller(call);
    if (call.params.id !== player.id) throw new Refusal(403, 'forbidden');
    if (call.body.code !== EMAIL_CODE) {
      throw new Refusal(400, 'invalid_code', 'This code is not valid');
    }
    player.email_verified = true;
    return {body: {payload: {}}};
  });
}
