/*
 * Defines the socket actions that report updated tickets of a match or of a competition. Both use
 * the same socket event and differ only in their channel and in the name of the id they carry.
 */
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';

export const channelPrefix = 'match';
export const channelPrefixCompetition = 'competition';
export const channelSuffix = 'admin';
/**
 * Match and competition channels need different prefixes, since the event name alone doesn't tell
 * them apart.
 */
export const makeChannelId = makeChannelIdMaker(channelPrefix, channelSuffix, '_');
export const makeCompetitionChannelId = makeChannelIdMaker(
  channelPrefixCompetition,
  channelSuffix,
  '_',
);

const event = SocketEvents.TICKET_UPDATED;

export const getTicketUpdatedEvent = ({matchId}: {matchId: string}) => ({
  channel: makeChannelId(matchId),
  event,
  matchId,
});
export const getCompetitionTicketUpdatedEvent = ({entityId}: {entityId: string}) => ({
  channel: makeCompetitionChannelId(entityId),
  event,
  entityId,
});

/**
 * Receives the function itself, not its result, because the channel depends on the match id.
 */
export const matchTicketUpdated = createSocketAction(
  'ticketsV2',
  'matchTicketUpdated',
  getTicketUpdatedEvent,
);
export const competitionTicketUpdated = createSocketAction(
  'ticketsV2',
  'competitionTicketUpdated',
  getCompetitionTicketUpdatedEvent,
);
