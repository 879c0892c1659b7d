import type {UnknownAction} from '@reduxjs/toolkit';

export interface ChannelEvent {
  channel: string;
  /** The event's name on the wire. */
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
  /** The type of the action that each pushed message becomes. */
  dataActionType: string;
}

/**
 * A pushed event that one domain follows. `getChannel` must depend on its arguments alone: leaving
 * computes the channel again and has to find the same one.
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

/** Builds the names of one kind of channel: prefix, id and, where there is one, suffix. */
export function makeChannelIdMaker(prefix: string, suffix?: string, separator = '-') {
  return (id?: string): string => [prefix, id ?? '', ...(suffix ? [suffix] : [])].join(separator);
}
