import type {Middleware} from '@reduxjs/toolkit';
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

/**
 * Handles the actions that subscribe to realtime events. All subscribers to an event share one
 * binding, and each message is dispatched once, as the data action of the first subscriber.
 */
export const socketMiddleware: Middleware = store => next => action => {
  if (isSocketAction(action)) {
    const {domain, event, socket, ...args} = action.meta;
    const {id, subscribe, channel, event: socketEvent} = socket;
    const key = createChannelEventId(channel, socketEvent);
    const entry = channelEvents.get(key);

    if (subscribe === true && entry) {
      if (!entry.bindIds.includes(id)) entry.bindIds.push(id);
    } else if (subscribe === true) {
      const unbind = bind(channel, socketEvent, payload =>
        store.dispatch({
          type: `${domain}/${event}/data`,
          payload,
          meta: {channel, event: socketEvent, ...args},
        }),
      );
      channelEvents.set(key, {bindIds: [id], unbind});
    } else if (subscribe === false && entry?.bindIds.includes(id)) {
      entry.bindIds = entry.bindIds.filter(other => other !== id);
      if (entry.bindIds.length === 0) {
        entry.unbind();
        channelEvents.delete(key);
      }
    }
  }
  return next(action);
};
