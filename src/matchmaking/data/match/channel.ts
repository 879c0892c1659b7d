/*
 * Builds channel and event pairs for the room of a match, and subscribes handlers to such rooms.
 * Both curried factories fix the event first and take the match later. They derive the channel
 * through `makeChannelId`, so a pair and a binder for the same match and event name the same
 * channel.
 */
import {bind} from '#/auth/realtime/edge';
import {makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';
import type {WithMatchId} from './api';

export const channelPrefix = 'room';
export const makeChannelId = makeChannelIdMaker(channelPrefix, undefined, '_');

/**
 * The payload is `unknown`, so a handler has to narrow it before it reads any field.
 */
type Handler = (message: unknown) => void;

const createRoomEvent =
  (event: string) =>
  ({matchId}: WithMatchId) => ({channel: makeChannelId(matchId), event});

const createRoomBinder = (event: string) => (matchId: string, handler: Handler) =>
  bind(makeChannelId(matchId), event, handler);

export const getMatchUpdatedEvent = createRoomEvent(SocketEvents.MATCH_UPDATE);
export const getMatchStateUpdatedEvent = createRoomEvent(SocketEvents.MATCH_STATE_UPDATE);
export const getMatchCommandUpdatedEvent = createRoomEvent(SocketEvents.MATCH_COMMAND_UPDATE);
export const getMatchResultsUpdatedEvent = createRoomEvent(SocketEvents.MATCH_RESULTS_UPDATE);
export const getMatchPartialResultsEvent = createRoomEvent(SocketEvents.MATCH_PARTIAL_RESULTS);

export const bindMatchUpdate = createRoomBinder(SocketEvents.MATCH_UPDATE);
export const bindMatchStateUpdate = createRoomBinder(SocketEvents.MATCH_STATE_UPDATE);
export const bindMatchPartialResults = createRoomBinder(SocketEvents.MATCH_PARTIAL_RESULTS);
