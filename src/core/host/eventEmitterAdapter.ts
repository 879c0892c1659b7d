import logger from '#/core/log/logger';

type Handler = (event: unknown) => void;
type Unsubscribe = () => void;

/** The event bus of an application that embeds this app. */
export interface HostEventBus {
  emit: (name: string, event: unknown) => void;
  on: (name: string, handler: Handler) => Unsubscribe | undefined;
}

interface QueuedSubscription {
  name: string;
  handler: Handler;
  /** Ends the subscription. Undefined until the event bus is attached. */
  unsubscribe?: Unsubscribe;
}

/** Creates an adapter that queues subscriptions and events until an event bus is attached. */
export function createEventEmitterAdapter() {
  let bus: HostEventBus | undefined;
  let subscriptionQueue: QueuedSubscription[] = [];
  let emissionQueue: [name: string, event: unknown][] = [];

  /**
   * Ends a subscription that was made before the event bus was attached. While there is no event
   * bus, the subscription can't be ended, so this function only logs a warning.
   */
  function unsubscribeQueued({unsubscribe}: QueuedSubscription): void {
    if (bus) {
      unsubscribe?.();
      return;
    }
    logger.warn('Attempt to unsubscribe the event listener before EventEmitter adapter was set.');
    logger.warn(
      "Consider checking the workflow of your component, it's unusual to subscribe and then unsubscribe a listener before the adapter for EventEmitter is set",
    );
  }

  return {
    /**
     * Attaches the event bus. Subscriptions are added before the queued events are emitted, so that
     * they receive these events.
     */
    setAdapter(adapter: HostEventBus): void {
      bus = adapter;
      for (const subscription of subscriptionQueue) {
        subscription.unsubscribe = adapter.on(subscription.name, subscription.handler);
      }
      subscriptionQueue = [];
      for (const [name, event] of emissionQueue) adapter.emit(name, event);
      emissionQueue = [];
    },

    emit(name: string, event?: unknown): void {
      if (bus) bus.emit(name, event);
      else emissionQueue.push([name, event]);
    },

    on(name: string, handler: Handler): Unsubscribe {
      if (bus) return bus.on(name, handler) ?? (() => {});
      const subscription: QueuedSubscription = {name, handler};
      subscriptionQueue.push(subscription);
      return () => unsubscribeQueued(subscription);
    },
  };
}

/** Exchanges events with the host application. Events are queued until the host is ready. */
export const EventEmitterAdapter = createEventEmitterAdapter();
