import type {ApiRequest, Handler} from '../http';
import type {Player} from '../world/players';
import type {World} from '../world/world';

/** Creates request handlers that require a login and return their result as `payload`. */
export const createRequireAuth =
  (world: World) =>
  (createPayload: (request: ApiRequest, caller: Player) => unknown): Handler =>
  request => ({body: {payload: createPayload(request, world.authenticate(request))}});
