import type {Dispatch, Middleware} from '@reduxjs/toolkit';
import type {Unbind} from './connection';
import {bind} from './edge';
import type {SocketAction} from './socketActions';

interface BindingEntry {
  /** IDs of the subscribers, in the order in which they subscribed. */
  bindIds: string[];
  unbind: Unbind;
}

/** Contains an entry for each channel and event with at least one subscriber. */
export const channelEvents = new Map<string, BindingEntry>();

export function createChannelEventId(channel: string, event: string): string {
  return `${channel}/${event}`;
}

function isSocketAction(action: unknown): action is SocketAction {
  return Boolean((action as Partial<SocketAction> | null)?.meta?.socket);
}

/** Adds a subscriber to an event. Only the first subscriber creates a binding. */
function addSubscriber(
  {meta: {domain, event: actionName, socket, ...args}}: SocketAction,
  dispatch: Dispatch,
): void {
  const {id: subscriberId, channel, event} = socket;
  const key = createChannelEventId(channel, event);
  const entry = channelEvents.get(key);
  if (entry) {
    if (!entry.bindIds.includes(subscriberId)) entry.bindIds.push(subscriberId);
    return;
  }
  const unbind = bind(channel, event, payload =>
    dispatch({
      type: `${domain}/${actionName}/data`,
      payload,
      meta: {channel, event, ...args},
    }),
  );
  channelEvents.set(key, {bindIds: [subscriberId], unbind});
}

function removeSubscriber({meta: {socket}}: SocketAction): void {
  const key = createChannelEventId(socket.channel, socket.event);
  const entry = channelEvents.get(key);
  if (!entry) return;
  entry.bindIds = entry.bindIds.filter(id => id !== socket.id);
  if (entry.bindIds.length > 0) return;
  entry.unbind();
  channelEvents.delete(key);
}

/**
 * Handles the actions that subscribe to realtime events. All subscribers to an event share one
 * binding. Each event is dispatched only once, with the action type of the first subscriber.
 */
export const socketMiddleware: Middleware = store => next => action => {
  if (isSocketAction(action)) {
    const {subscribe} = action.meta.socket;
    if (subscribe === true) addSubscriber(action, store.dispatch);
    else if (subscribe === false) removeSubscriber(action);
  }
  return next(action);
};
