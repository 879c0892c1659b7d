/*
 * Lets players read profiles and manage their own account over HTTP. The handlers find out who is
 * calling through `world.authenticate`, or `world.authorizeOwner` for changes, and leave the rules
 * about passwords, emails and deletion to `world.accounts`. Errors thrown there or here end the
 * handler before it builds a response.
 */
import {HttpError, type Router} from '../http';
import type {Player} from '../world/players';
import type {World} from '../world/world';

/**
 * Anything that is not listed, such as the email address, stays out of the profiles that other
 * players see.
 */
const PUBLIC_FIELDS = [
  ...['id', 'nickname', 'avatar', 'cover_image_url', 'country', 'flag', 'verified', 'user_type'],
  ...['about', 'socials', 'streaming', 'platforms', 'games', 'memberships', 'friends'],
  'created_at',
];

export function addUsersService(router: Router, world: World): void {
  const {accounts} = world;

  function createProfileResponse(player: Player, viewer: Player) {
    if (accounts.isDeleted(player)) throw new HttpError(404, 'user_not_found', 'No such player');
    const profile = Object.fromEntries(PUBLIC_FIELDS.map(field => [field, player[field]]));
    // Compares object identity, so it relies on the world handing out one object per player.
    // Players get their own full record, others the reduced copy.
    return {body: {payload: player === viewer ? player : profile}};
  }

  router.get('/users/v1/sessions/me', request => ({body: {payload: world.authenticate(request)}}));
  router.get('/users/v1/users/:id', request =>
    createProfileResponse(world.getPlayer(request.params.id ?? ''), world.authenticate(request)),
  );
  router.get('/users/v1/nicknames/:nickname', request =>
    createProfileResponse(
      world.getPlayerByNickname(request.params.nickname ?? ''),
      world.authenticate(request),
    ),
  );
  router.get('/users/v1/nicknames', request => {
    world.authenticate(request);
    const isTaken = accounts.isNicknameTaken(request.query.get('nickname') ?? '');
    return {body: {payload: {status: isTaken ? 'UNAVAILABLE' : 'AVAILABLE'}}};
  });

  router.put('/users/v1/users/:id', request => {
    const player = world.authorizeOwner(request);
    // Changes the player object in place, which is why the payload below has the new values.
    accounts.update(player, request.body);
    return {body: {payload: player}};
  });
  router.delete('/users/v1/users/:id/friends/:friendId', request => {
    const player = world.authorizeOwner(request);
    world.friendships.removeFriendship(player, world.getPlayer(request.params.friendId ?? ''));
    return {body: {payload: player}};
  });
  router.put('/users/v1/users/:id/email', request => {
    const {password, email, confirm_email} = request.body;
    accounts.changeEmail(world.authorizeOwner(request), password, email, confirm_email);
    return {body: {payload: {}}};
  });
  router.delete('/users/v2/users/:id', request => {
    accounts.delete(world.authorizeOwner(request), request.body?.password);
    return {body: {}};
  });

  router.post('/users/v1/verify-email', request => {
    // This path has no `:id`, so the id comes from the body.
    const player = world.authorizeOwner(request, request.body.id);
    if (!request.headers['x-zelvan-captcha-token']) throw new HttpError(400, 'captcha_required');
    accounts.sendVerificationMail(player);
    return {body: {payload: {}}};
  });
  router.post('/users/v1/users/:id/email/verify', request => {
    accounts.verifyEmail(world.authorizeOwner(request), request.body.code);
    return {body: {payload: {}}};
  });
}
