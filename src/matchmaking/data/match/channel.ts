import {bind} from '#/auth/realtime/edge';
import {makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';
import type {WithMatchId} from './api';

export const channelPrefix = 'room';
export const makeChannelId = makeChannelIdMaker(channelPrefix, undefined, '_');

type Handler = (message: unknown) => void;

const roomEvent =
  (event: string) =>
  ({matchId}: WithMatchId) => ({channel: makeChannelId(matchId), event});

const roomBinder = (event: string) => (matchId: string, handler: Handler) =>
  bind(makeChannelId(matchId), event, handler);

export const getMatchUpdatedEvent = roomEvent(SocketEvents.MATCH_UPDATE);
export const getMatchStateUpdatedEvent = roomEvent(SocketEvents.MATCH_STATE_UPDATE);
export const getMatchCommandUpdatedEvent = roomEvent(SocketEvents.MATCH_COMMAND_UPDATE);
export const getMatchResultsUpdatedEvent = roomEvent(SocketEvents.MATCH_RESULTS_UPDATE);
export const getMatchPartialResultsEvent = roomEvent(SocketEvents.MATCH_PARTIAL_RESULTS);

export const bindMatchUpdate = roomBinder(SocketEvents.MATCH_UPDATE);
export const bindMatchStateUpdate = roomBinder(SocketEvents.MATCH_STATE_UPDATE);
export const bindMatchPartialResults = roomBinder(SocketEvents.MATCH_PARTIAL_RESULTS);
