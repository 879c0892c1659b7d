/*
 * Defines the socket action with which the `userMatches` slice merges changed matches.
 */
import {getMatchStateUpdated} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';

export const userMatchesUpdated = createSocketAction(
  'userMatches',
  'userMatchesUpdated',
  getMatchStateUpdated,
);
