import type {ApiRequest, Handler} from '../http';
import type {Player} from '../world/players';
import type {World} from '../world/world';

/** Makes the usual handler: for signed-in players only, and what it gives is the `payload`. */
export const createRequireAuth =
  (world: World) =>
  (createPayload: (request: ApiRequest, caller: Player) => unknown): Handler =>
  request => ({body: {payload: createPayload(request, world.authenticate(request))}});
