import {Refusal, type Router} from '../http';
import type {Player} from '../world/players';
import type {World} from '../world/world';

const PUBLIC_FIELDS = [
  ...['id', 'nickname', 'avatar', 'cover_image_url', 'country', 'flag', 'verified', 'user_type'],
  ...['about', 'socials', 'streaming', 'platforms', 'games', 'memberships', 'friends'],
  'created_at',
];

export function addUsersService(router: Router, world: World): void {
  const {accounts} = world;

  function show(player: Player, viewer: Player) {
    if (accounts.isDeleted(player)) throw new Refusal(404, 'user_not_found', 'No such player');
    const profile = Object.fromEntries(PUBLIC_FIELDS.map(field => [field, player[field]]));
    return {body: {payload: player === viewer ? player : profile}};
  }

  router.get('/users/v1/sessions/me', call => ({body: {payload: world.caller(call)}}));
  router.get('/users/v1/users/:id', call =>
    show(world.player(call.params.id ?? ''), world.caller(call)),
  );
  router.get('/users/v1/nicknames/:nickname', call =>
    show(world.playerNamed(call.params.nickname ?? ''), world.caller(call)),
  );
  router.get('/users/v1/nicknames', call => {
    world.caller(call);
    const isTaken = accounts.isNicknameTaken(call.query.get('nickname') ?? '');
    return {body: {payload: {status: isTaken ? 'UNAVAILABLE' : 'AVAILABLE'}}};
  });

  router.put('/users/v1/users/:id', call => {
    const player = world.owner(call);
    accounts.update(player, call.body);
    return {body: {payload: player}};
  });
  router.delete('/users/v1/users/:id/friends/:friendId', call => {
    const player = world.owner(call);
    world.friendships.end(player, world.player(call.params.friendId ?? ''));
    return {body: {payload: player}};
  });
  router.put('/users/v1/users/:id/email', call => {
    const {password, email, confirm_email} = call.body;
    accounts.changeEmail(world.owner(call), password, email, confirm_email);
    return {body: {payload: {}}};
  });
  router.delete('/users/v2/users/:id', call => {
    accounts.delete(world.owner(call), call.body?.password);
    return {body: {}};
  });

  router.post('/users/v1/verify-email', call => {
    const player = world.owner(call, call.body.id);
    if (!call.headers['x-zelvan-captcha-token']) throw new Refusal(400, 'captcha_required');
    accounts.sendVerificationMail(player);
    return {body: {payload: {}}};
  });
  router.post('/users/v1/users/:id/email/verify', call => {
    accounts.verifyEmail(world.owner(call), call.body.code);
    return {body: {payload: {}}};
  });
}
