/*
 * Ties the realtime events of a championship to the code that reacts to them. The getters only
 * describe an event by its channel and name, the binders register a handler at once, and the
 * socket actions combine a getter with an action of the `championship` domain. All of them get the
 * channel from `makeChannelId`, so they agree on it for the same championship.
 */
import type {MessageHandler} from '#/auth/realtime/connection';
import {bind} from '#/auth/realtime/edge';
import {createSocketAction} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';
import {makeChampionshipChannelId} from '#/hubs/data/leaderboards/events';
import type {WithChampionshipId} from './types';

/**
 * The leaderboard code uses the same function, so both listen on one channel per championship.
 */
export const makeChannelId = makeChampionshipChannelId;

export const {LEADERBOARD_RANKINGS_UPDATED} = SocketEvents;

/**
 * Creates a function that returns the channel and the name of an event for a given championship.
 */
const createEventGetter =
  (event: string) =>
  ({championshipId}: WithChampionshipId) => ({channel: makeChannelId(championshipId), event});
/** Creates a function that registers a handler for an event of a given championship. */
const createEventBinder = (event: string) => (championshipId: string, handler: MessageHandler) =>
  bind(makeChannelId(championshipId), event, handler);

/**
 * Calling a getter subscribes to nothing. It takes an object with `championshipId`, whereas the
 * binders take the bare ID.
 */
export const getChampionshipUpdatedEvent = createEventGetter(SocketEvents.CHAMPIONSHIP_UPDATED);
export const getChampionshipParticipantsUpdated = createEventGetter(
  SocketEvents.CHAMPIONSHIP_PARTICIPANTS_UPDATED,
);
export const getChampionshipLiveResultsEvent = createEventGetter(
  SocketEvents.CHAMPIONSHIP_RESULTS_UPDATED,
);
export const getChampionshipBracketMatchCreatedEvent = createEventGetter(
  SocketEvents.CHAMPIONSHIP_MATCH_CREATED,
);
export const getChampionshipBracketMatchUpdatedEvent = createEventGetter(
  SocketEvents.CHAMPIONSHIP_MATCH_UPDATED,
);
export const getChampionshipBracketMatchFinishedEvent = createEventGetter(
  SocketEvents.CHAMPIONSHIP_MATCH_FINISHED,
);

/**
 * Each call to a binder registers the handler again and returns the result of `bind`.
 */
export const bindChampionshipUpdated = createEventBinder(SocketEvents.CHAMPIONSHIP_UPDATED);
export const bindChampionshipMatchCreated = createEventBinder(
  SocketEvents.CHAMPIONSHIP_MATCH_CREATED,
);
export const bindChampionshipMatchUpdated = createEventBinder(
  SocketEvents.CHAMPIONSHIP_MATCH_UPDATED,
);
export const bindChampionshipMatchFinished = createEventBinder(
  SocketEvents.CHAMPIONSHIP_MATCH_FINISHED,
);
export const bindChampionshipRoundFinished = createEventBinder(
  SocketEvents.CHAMPIONSHIP_ROUND_FINISHED,
);
export const bindLeaderboardRankingsCreated = createEventBinder(
  SocketEvents.LEADERBOARD_RANKINGS_CREATED,
);
export const bindLeaderboardRankingsUpdate = createEventBinder(LEADERBOARD_RANKINGS_UPDATED);

/**
 * The second argument names the action, and the getter supplies the channel and event that it
 * belongs to.
 */
export const championshipUpdated = createSocketAction(
  'championship',
  'championshipUpdated',
  getChampionshipUpdatedEvent,
);
export const championshipParticipantsUpdated = createSocketAction(
  'championship',
  'championshipParticipantsUpdated',
  getChampionshipParticipantsUpdated,
);
