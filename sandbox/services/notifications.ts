import {type Call, Refusal, type Router} from '../http';
import type {World} from '../world/world';

/** Keeps the phones that each player's pushes go to. */
export function addNotificationsService(router: Router, world: World): void {
  const tokensOf = (call: Call): Set<string> => {
    const {id} = world.caller(call);
    if (call.params.userId !== id) throw new Refusal(403, 'forbidden');
    const tokens = world.pushTokens.get(id) ?? new Set();
    world.pushTokens.set(id, tokens);
    return tokens;
  };
  router.post('/notifications/v1/userinformation/:userId/token', call => {
    if (!call.body.token || !call.body.channelType) throw new Refusal(400, 'invalid_device');
    tokensOf(call).add(call.body.token);
    return {body: {payload: {}}};
  });
  router.delete('/notifications/v1/userinformation/:userId/:os/:token', call => {
    tokensOf(call).delete(call.params.token as string);
    return {body: {payload: {}}};
  });
}
