import type {MessageHandler} from '#/auth/realtime/connection';
import {bind} from '#/auth/realtime/edge';
import {createSocketAction} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';
import {makeChampionshipChannelId} from '#/hubs/data/leaderboards/events';
import type {WithChampionshipId} from './types';

export const makeChannelId = makeChampionshipChannelId;

export const {LEADERBOARD_RANKINGS_UPDATED} = SocketEvents;

const getter =
  (event: string) =>
  ({championshipId}: WithChampionshipId) => ({channel: makeChannelId(championshipId), event});
const binder = (event: string) => (championshipId: string, handler: MessageHandler) =>
  bind(makeChannelId(championshipId), event, handler);

export const getChampionshipUpdatedEvent = getter(SocketEvents.CHAMPIONSHIP_UPDATED);
export const getChampionshipParticipantsUpdated = getter(
  SocketEvents.CHAMPIONSHIP_PARTICIPANTS_UPDATED,
);
export const getChampionshipLiveResultsEvent = getter(SocketEvents.CHAMPIONSHIP_RESULTS_UPDATED);
export const getChampionshipBracketMatchCreatedEvent = getter(
  SocketEvents.CHAMPIONSHIP_MATCH_CREATED,
);
export const getChampionshipBracketMatchUpdatedEvent = getter(
  SocketEvents.CHAMPIONSHIP_MATCH_UPDATED,
);
export const getChampionshipBracketMatchFinishedEvent = getter(
  SocketEvents.CHAMPIONSHIP_MATCH_FINISHED,
);

export const bindChampionshipUpdated = binder(SocketEvents.CHAMPIONSHIP_UPDATED);
export const bindChampionshipMatchCreated = binder(SocketEvents.CHAMPIONSHIP_MATCH_CREATED);
export const bindChampionshipMatchUpdated = binder(SocketEvents.CHAMPIONSHIP_MATCH_UPDATED);
export const bindChampionshipMatchFinished = binder(SocketEvents.CHAMPIONSHIP_MATCH_FINISHED);
export const bindChampionshipRoundFinished = binder(SocketEvents.CHAMPIONSHIP_ROUND_FINISHED);
export const bindLeaderboardRankingsCreated = binder(SocketEvents.LEADERBOARD_RANKINGS_CREATED);
export const bindLeaderboardRankingsUpdate = binder(LEADERBOARD_RANKINGS_UPDATED);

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
