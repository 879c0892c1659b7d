import type {Call, Handler} from '../http';
import type {Player} from '../world/players';
import type {World} from '../world/world';

/** Makes the usual handler: for signed-in players only, and what it gives is the `payload`. */
export const signedIn =
  (world: World) =>
  (answer: (call: Call, caller: Player) => unknown): Handler =>
  call => ({body: {payload: answer(call, world.caller(call))}});
