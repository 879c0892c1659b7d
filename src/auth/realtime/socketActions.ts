import type {UnknownAction} from '@reduxjs/toolkit';

export interface ChannelEvent {
  channel: string;
  /** The event's name in the realtime protocol. */
  event: string;
}

export interface Subscriber {
  id: string;
  subscribe: boolean;
}

export interface SocketAction extends UnknownAction {
  meta: {domain: string; event: string; socket: Subscriber & ChannelEvent} & Record<
    string,
    unknown
  >;
}

export interface SocketActionCreator<A extends object> {
  (args: A, subscriber: Subscriber): SocketAction;
  subscribeActionType: string;
  unsubscribeActionType: string;
  /** The type of the action that is dispatched when the event is received. */
  dataActionType: string;
}

/**
 * Creates the actions that subscribe to a realtime event and unsubscribe from it. `getChannel` is
 * called for both actions, so it must always return the same channel for the same arguments.
 */
export function createSocketAction<A extends object>(
  domain: string,
  event: string,
  getChannel: (args: A) => ChannelEvent,
): SocketActionCreator<A> {
  const types = {
    subscribeActionType: `${domain}/${event}/subscribe`,
    unsubscribeActionType: `${domain}/${event}/unsubscribe`,
    dataActionType: `${domain}/${event}/data`,
  };
  const create = (args: A, {id, subscribe}: Subscriber): SocketAction => ({
    type: subscribe ? types.subscribeActionType : types.unsubscribeActionType,
    meta: {domain, event, ...args, socket: {id, subscribe, ...getChannel(args)}},
  });
  return Object.assign(create, types);
}

/** Returns a function that builds channel names from the prefix, an ID and the optional suffix. */
export function makeChannelIdMaker(prefix: string, suffix?: string, separator = '-') {
  return (id?: string): string => [prefix, id ?? '', ...(suffix ? [suffix] : [])].join(separator);
}
