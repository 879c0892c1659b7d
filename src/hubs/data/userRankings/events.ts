/*
 * Turns the leaderboard points event of the user's private channel into a socket action for the
 * store.
 */
import {getLeaderboardPointsUpdatedEvent} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

export const leaderboardPointsUpdated = createSocketAction(
  'userLeaderboardRankings',
  'getLeaderboardPointsUpdated',
  getLeaderboardPointsUpdatedEvent,
);
