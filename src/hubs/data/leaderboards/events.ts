/*
 * Creates the socket actions for changes to a tournament's rankings, whose `dataActionType` the
 * `leaderboardRankings` slice handles to store the page that an event delivers.
 */
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';

export const makeChampionshipChannelId = makeChannelIdMaker('championship');

/**
 * Both events use the channel of the tournament in `entityId` and differ only in their name and
 * `event`.
 */
const createRankingsEvent = (name: string, event: string) =>
  createSocketAction('leaderboardRankings', name, ({entityId}: {entityId: string}) => ({
    channel: makeChampionshipChannelId(entityId),
    event,
  }));

export const leaderboardRankingsCreated = createRankingsEvent(
  'leaderboardRankingsCreated',
  SocketEvents.LEADERBOARD_RANKINGS_CREATED,
);
export const leaderboardRankingsUpdated = createRankingsEvent(
  'leaderboardRankingsUpdated',
  SocketEvents.LEADERBOARD_RANKINGS_UPDATED,
);
