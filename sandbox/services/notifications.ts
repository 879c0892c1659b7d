/*
 * Keeps a set of push tokens per player, which players can change only for themselves.
 */
import {type ApiRequest, HttpError, type Router} from '../http';
import type {World} from '../world/world';

/** Adds the service that stores to which phones each player's push notifications are sent. */
export function addNotificationsService(router: Router, world: World): void {
  const getPushTokens = (request: ApiRequest): Set<string> => {
    const {id} = world.authenticate(request);
    if (request.params.userId !== id) throw new HttpError(403, 'forbidden');
    const tokens = world.pushTokens.get(id) ?? new Set();
    // Stores a newly created set, as a token added to it would otherwise be lost.
    world.pushTokens.set(id, tokens);
    return tokens;
  };
  router.post('/notifications/v1/userinformation/:userId/token', request => {
    // Runs before the login check, so an incomplete body gets a 400 even without a login.
    if (!request.body.token || !request.body.channelType)
      throw new HttpError(400, 'invalid_device');
    getPushTokens(request).add(request.body.token);
    return {body: {payload: {}}};
  });
  router.delete('/notifications/v1/userinformation/:userId/:os/:token', request => {
    // Deleting an unknown token changes nothing and gets the same response.
    getPushTokens(request).delete(request.params.token as string);
    return {body: {payload: {}}};
  });
}
