/*
 * Ties the realtime event about a match's vote to the store, with one channel per match id.
 */
import {bind} from '#/auth/realtime/edge';
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';

const VOTING_UPDATE = 'voting_update';

export const channelPrefix = 'democracy';
export const makeChannelId = makeChannelIdMaker(channelPrefix);

export const getMatchDemocracyUpdatedEvent = ({matchId}: {matchId: string}) => ({
  channel: makeChannelId(matchId),
  event: VOTING_UPDATE,
});

/**
 * Passes the message to a callback instead of the store. It is typed `unknown`, so the handler
 * must check its shape.
 */
export const bindVotingUpdate = (matchId: string, handler: (message: unknown) => void) =>
  bind(makeChannelId(matchId), VOTING_UPDATE, handler);

export const matchDemocracyUpdated = createSocketAction(
  'matchDemocracies',
  'matchDemocracyUpdated',
  getMatchDemocracyUpdatedEvent,
);
