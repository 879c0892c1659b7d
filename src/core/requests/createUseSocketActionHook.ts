import {useEffect, useEffectEvent, useId} from 'react';
import {useAppDispatch} from '#/core/store/hooks';
import {hashRequestArgs} from './requestArgs';
import {type ArgsOrFunction, prepareArgsOrReturnError} from './requestArgsHooks';

interface SocketActionCreator<A> {
  (args: A, subscriber: {id: string; subscribe: boolean}): {type: string};
  dataActionType: string;
}

interface Subscription {
  /** The subscriber id with which the subscription was created. */
  id: string;
  /** How many mounted components share the subscription. */
  subscriberCount: number;
}

const subscriptions = new Map<string, Subscription>();

function useSocketSubscription<A>(
  socketAction: SocketActionCreator<A>,
  args: ArgsOrFunction<A>,
  subscriberId?: string,
): void {
  const generatedId = useId();
  const id = subscriberId ?? generatedId;
  const preparedArgs = prepareArgsOrReturnError(args);
  const isIdle = !preparedArgs || preparedArgs instanceof Error;
  const hash = isIdle ? undefined : hashRequestArgs(preparedArgs);
  const dispatch = useAppDispatch();

  const subscribe = useEffectEvent(() => {
    if (isIdle) return undefined;
    const key = `${socketAction.dataActionType}/${hash}`;
    const existing = subscriptions.get(key);
    if (existing) {
      existing.subscriberCount += 1;
    } else {
      subscriptions.set(key, {id, subscriberCount: 1});
      dispatch(socketAction(preparedArgs, {id, subscribe: true}));
    }
    return () => {
      const subscription = subscriptions.get(key);
      if (!subscription) return;
      subscription.subscriberCount -= 1;
      if (subscription.subscriberCount > 0) return;
      subscriptions.delete(key);
      dispatch(socketAction(preparedArgs, {id: subscription.id, subscribe: false}));
    };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both values identify the subscription
  useEffect(() => subscribe(), [hash, id]);
}

/**
 * Creates a hook that subscribes to an event while a component is mounted. Components with equal
 * arguments share one subscription.
 */
export function createUseSocketActionHook<A>(socketAction: SocketActionCreator<A>) {
  return function useSocketAction(args: ArgsOrFunction<A>, subscriberId?: string): void {
    useSocketSubscription(socketAction, args, subscriberId);
  };
}
