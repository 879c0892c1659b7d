/*
 * Defines the socket actions for the join queue of a championship. Each one combines a domain
 * name, an action name and a function that describes the event to listen to. The queue's status
 * update uses a channel built from the championship ID, while the other actions take their event
 * functions from the private user channel.
 */
import {
  getChampionshipJoinQueueJoinedEvent,
  getChampionshipJoinQueueLeftEvent,
  getChampionshipJoinQueueMatchMemberRepliedEvent,
  getChampionshipJoinQueueMatchProposalEvent,
  getChampionshipJoinQueueMatchRepliedEvent,
} from '#/auth/realtime/privateUserChannel';
import {createSocketAction, makeChannelIdMaker} from '#/auth/realtime/socketActions';
import {SocketEvents} from '#/auth/realtime/socketEvents';
import type {WithChampionshipId} from '../championship/types';

/**
 * These domain names are shared by the actions below, so that entry events and match events each
 * stay under one domain.
 */
const ENTRIES = 'championshipJoinQueueEntries';
const MATCHES = 'championshipJoinQueueMatches';

export const makeChannelId = makeChannelIdMaker('championship', 'queue');

export const championshipJoinQueueUpdated = createSocketAction(
  'championshipJoinQueue',
  'championshipJoinQueueUpdated',
  ({championshipId}: WithChampionshipId) => ({
    channel: makeChannelId(championshipId),
    event: SocketEvents.CHAMPIONSHIP_JOIN_QUEUE_STATUS_UPDATED,
  }),
);

export const championshipJoinQueueJoined = createSocketAction(
  ENTRIES,
  'championshipJoinQueueJoined',
  getChampionshipJoinQueueJoinedEvent,
);
export const championshipJoinQueueLeft = createSocketAction(
  ENTRIES,
  'championshipJoinQueueLeft',
  getChampionshipJoinQueueLeftEvent,
);

// In the names below, a "match" is a new team that the queue proposes to some of the waiting
// players.
export const championshipJoinQueueMatchProposal = createSocketAction(
  MATCHES,
  'championshipJoinQueueMatchProposal',
  getChampionshipJoinQueueMatchProposalEvent,
);
/**
 * Concerns the reply of a single member, whereas `championshipJoinQueueMatchReplied` concerns the
 * proposal as a whole.
 */
export const championshipJoinQueueMatchMemberReplied = createSocketAction(
  MATCHES,
  'championshipJoinQueueMatchMemberReplied',
  getChampionshipJoinQueueMatchMemberRepliedEvent,
);
/** Reports the outcome of a proposal: either all players accepted, or at least one didn't. */
export const championshipJoinQueueMatchReplied = createSocketAction(
  MATCHES,
  'championshipJoinQueueMatchReplied',
  getChampionshipJoinQueueMatchRepliedEvent,
);
