/*
 * Defines the socket actions of the `matches` domain by pairing an action name with a function
 * that finds the channel and event to listen to. Actions whose names start with `match` use the
 * room of a match, and those that start with `user` use the private user channel.
 * `MERGED_MATCH_EVENTS` then picks the actions from both kinds that share one way of being stored.
 */
import * as user from '#/auth/realtime/privateUserChannel';
import {type ChannelEvent, createSocketAction} from '#/auth/realtime/socketActions';
import * as room from './channel';

/**
 * `A` is inferred from `getChannel`, so the arguments of an action are those that its channel
 * function needs. For the room events, this is an object with a `matchId`.
 */
const createMatchEvent = <A extends object>(name: string, getChannel: (args: A) => ChannelEvent) =>
  createSocketAction<A>('matches', name, getChannel);

/**
 * This action and `matchStateUpdated` aren't in `MERGED_MATCH_EVENTS`, so the shared merge doesn't
 * cover them.
 */
export const matchUpdated = createMatchEvent('matchUpdated', room.getMatchUpdatedEvent);
export const matchStateUpdated = createMatchEvent(
  'matchStateUpdated',
  room.getMatchStateUpdatedEvent,
);
export const matchCommandUpdated = createMatchEvent(
  'matchCommandUpdated',
  room.getMatchCommandUpdatedEvent,
);
export const matchResultsUpdated = createMatchEvent(
  'matchResultsUpdated',
  room.getMatchResultsUpdatedEvent,
);
export const matchPartialResultsUpdated = createMatchEvent(
  'matchPartialResultsUpdated',
  room.getMatchPartialResultsEvent,
);

export const userMatchPlayingUpdate = createMatchEvent(
  'userMatchPlayingUpdate',
  user.getUserMatchPlayingUpdate,
);
export const userMatchPrivateUpdated = createMatchEvent(
  'userMatchPrivateUpdated',
  user.getUserMatchPrivateUpdated,
);
export const userMatchCheckinUpdated = createMatchEvent(
  'userMatchCheckinUpdated',
  user.getUserMatchCheckinUpdated,
);
/**
 * Not part of `MERGED_MATCH_EVENTS`, unlike the three result events that follow.
 */
export const userMatchRescheduled = createMatchEvent(
  'userMatchRescheduled',
  user.getUserMatchRescheduled,
);
export const userMatchResultProposed = createMatchEvent(
  'userMatchResultProposed',
  user.getUserMatchResultProposeEvent,
);
export const userMatchResultAgreed = createMatchEvent(
  'userMatchResultAgreed',
  user.getUserMatchResultAgreeEvent,
);
export const userMatchResultRejected = createMatchEvent(
  'userMatchResultRejected',
  user.getUserMatchResultRejectEvent,
);
/**
 * This action and the remaining user actions below are also left out of `MERGED_MATCH_EVENTS`.
 */
export const userAnticheatRequired = createMatchEvent(
  'userAnticheatRequired',
  user.getUserAnticheatRequired,
);
export const userQuickMatchFound = createMatchEvent(
  'userQuickMatchFound',
  user.getUserQuickMatchFound,
);
export const userQuickMatchPlacementMissing = createMatchEvent(
  'userQuickMatchPlacementMissing',
  user.getUserQuickMatchPlacementMissing,
);
export const userGlobalRankingUpdate = createMatchEvent(
  'userGlobalRankingUpdate',
  user.getUserGlobalRankingUpdate,
);

/**
 * The events that the slice merges into the stored match without special rules. The worker refetches
 * the match afterwards if such an event might be incomplete or outdated.
 */
export const MERGED_MATCH_EVENTS = [
  matchCommandUpdated,
  matchResultsUpdated,
  matchPartialResultsUpdated,
  userMatchCheckinUpdated,
  userMatchPlayingUpdate,
  userMatchPrivateUpdated,
  userMatchResultProposed,
  userMatchResultRejected,
  userMatchResultAgreed,
];
