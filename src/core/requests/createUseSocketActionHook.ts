import {useEffect, useEffectEvent, useId} from 'react';
import {useAppDispatch} from '#/core/store/hooks';
import {hashRequestArgs} from './requestArgs';
import {type ArgsOrFunction, prepareArgsOrReturnError} from './requestArgsHooks';

interface SocketActionCreator<A> {
  (args: A, subscriber: {id: string; subscribe: boolean}): {type: string};
  dataActionType: string;
}

interface Subscription {
  /** The id of the component that has subscribed. The same id is needed to unsubscribe. */
  subscriberId: string;
  /** How many mounted components share the subscription. */
  componentCount: number;
}

/** All current subscriptions, by event and arguments. */
const subscriptions = new Map<string, Subscription>();

/**
 * Subscribes to an event when the first component with these arguments mounts, and unsubscribes
 * when the last one unmounts.
 */
function useSocketSubscription<A>(
  socketAction: SocketActionCreator<A>,
  args: ArgsOrFunction<A>,
  customSubscriberId?: string,
): void {
  const generatedId = useId();
  const subscriberId = customSubscriberId ?? generatedId;
  const preparedArgs = prepareArgsOrReturnError(args);
  const isIdle = !preparedArgs || preparedArgs instanceof Error;
  const argsHash = isIdle ? undefined : hashRequestArgs(preparedArgs);
  const dispatch = useAppDispatch();

  const subscribe = useEffectEvent(() => {
    if (isIdle) return undefined;
    const key = `${socketAction.dataActionType}/${argsHash}`;
    const existing = subscriptions.get(key);
    if (existing) {
      existing.componentCount += 1;
    } else {
      subscriptions.set(key, {subscriberId, componentCount: 1});
      dispatch(socketAction(preparedArgs, {id: subscriberId, subscribe: true}));
    }
    return () => {
      const subscription = subscriptions.get(key);
      if (!subscription) return;
      subscription.componentCount -= 1;
      if (subscription.componentCount > 0) return;
      subscriptions.delete(key);
      dispatch(socketAction(preparedArgs, {id: subscription.subscriberId, subscribe: false}));
    };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: both values identify the subscription
  useEffect(() => subscribe(), [argsHash, subscriberId]);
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
