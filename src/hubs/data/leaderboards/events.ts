import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';

export const makeChampionshipChannelId = makeChannelIdMaker('championship');

const follow = (name: string, event: string) =>
  createSocketAction('leaderboardRankings', name, ({entityId}: {entityId: string}) => ({
    channel: makeChampionshipChannelId(entityId),
    event,
  }));

export const leaderboardRankingsCreated = follow(
  'leaderboardRankingsCreated',
  SocketEvents.LEADERBOARD_RANKINGS_CREATED,
);
export const leaderboardRankingsUpdated = follow(
  'leaderboardRankingsUpdated',
  SocketEvents.LEADERBOARD_RANKINGS_UPDATED,
);
