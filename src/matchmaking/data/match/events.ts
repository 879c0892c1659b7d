import * as user from '#/auth/realtime/privateUserChannel';
import {type ChannelEvent, createSocketAction} from '#/auth/realtime/socketActions';
import * as room from './channel';

const event = <A extends object>(name: string, getChannel: (args: A) => ChannelEvent) =>
  createSocketAction<A>('matches', name, getChannel);

export const matchUpdated = event('matchUpdated', room.getMatchUpdatedEvent);
export const matchStateUpdated = event('matchStateUpdated', room.getMatchStateUpdatedEvent);
export const matchCommandUpdated = event('matchCommandUpdated', room.getMatchCommandUpdatedEvent);
export const matchResultsUpdated = event('matchResultsUpdated', room.getMatchResultsUpdatedEvent);
export const matchPartialResultsUpdated = event(
  'matchPartialResultsUpdated',
  room.getMatchPartialResultsEvent,
);

export const userMatchPlayingUpdate = event(
  'userMatchPlayingUpdate',
  user.getUserMatchPlayingUpdate,
);
export const userMatchPrivateUpdated = event(
  'userMatchPrivateUpdated',
  user.getUserMatchPrivateUpdated,
);
export const userMatchCheckinUpdated = event(
  'userMatchCheckinUpdated',
  user.getUserMatchCheckinUpdated,
);
export const userMatchRescheduled = event('userMatchRescheduled', user.getUserMatchRescheduled);
export const userMatchResultProposed = event(
  'userMatchResultProposed',
  user.getUserMatchResultProposeEvent,
);
export const userMatchResultAgreed = event(
  'userMatchResultAgreed',
  user.getUserMatchResultAgreeEvent,
);
export const userMatchResultRejected = event(
  'userMatchResultRejected',
  user.getUserMatchResultRejectEvent,
);
export const userAnticheatRequired = event('userAnticheatRequired', user.getUserAnticheatRequired);
export const userQuickMatchFound = event('userQuickMatchFound', user.getUserQuickMatchFound);
export const userQuickMatchPlacementMissing = event(
  'userQuickMatchPlacementMissing',
  user.getUserQuickMatchPlacementMissing,
);
export const userGlobalRankingUpdate = event(
  'userGlobalRankingUpdate',
  user.getUserGlobalRankingUpdate,
);
