import type {UnknownAction} from '@reduxjs/toolkit';
import type {Channel, Task} from 'redux-saga';
import * as effects from 'redux-saga/effects';
import type {RootState} from '#/app/rootReducer';

// Plain effects return `any`. These functions yield the same effects, but return typed results.

/** Reads the store: `const userId = yield* select(selectCurrentUserId)`. */
export function* select<A extends unknown[], R>(
  selector: (state: RootState, ...args: A) => R,
  ...args: NoInfer<A>
): Generator<unknown, R> {
  return yield effects.select(selector, ...args);
}

/** What a saga receives when it calls a function that returns `R`. */
type Returned<R> = R extends Generator<unknown, infer T> ? T : Awaited<R>;
type UnknownIfAny<T> = unknown extends T ? unknown : T;

/** The results of effects by their type. `P` is the payload of the effect. */
interface Results<P> {
  CALL: P extends effects.CallEffectDescriptor<infer R> ? UnknownIfAny<Returned<R>> : never;
  TAKE: P extends effects.ChannelTakeEffectDescriptor<infer T> ? T : UnknownAction;
  FORK: Task;
  ACTION_CHANNEL: Channel<UnknownAction>;
  RACE: unknown;
}

type TypedEffect = effects.Effect<keyof Results<unknown>>;
type Result<E extends TypedEffect> = Results<E['payload']>[E['type']];

/** Returns an effect's result: `const token = yield* runEffect(call(readRefreshToken))`. */
export function* runEffect<E extends TypedEffect>(effect: E): Generator<unknown, Result<E>> {
  return yield effect;
}

/** Runs a race of named effects. Only the winner's result is defined. */
export function* raceEffects<E extends Record<string, TypedEffect>>(
  competitors: E,
): Generator<unknown, {[K in keyof E]?: Result<E[K]>}> {
  return yield effects.race(competitors);
}
