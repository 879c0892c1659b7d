import {createAction} from '@reduxjs/toolkit';
import {
  checkLeftType,
  getChampionshipJoinedEvent,
  getChampionshipLeftEvent,
  getChampionshipSubscriptionUpdatedEvent,
} from '#/auth/realtime/privateUserChannel';
import {createSocketAction} from '#/auth/realtime/socketActions';
import type {ParticipationMessage, Subscription} from './types';

const DOMAIN = 'championshipSubscriptions';

export const championshipJoined = createSocketAction(
  DOMAIN,
  'championshipJoined',
  getChampionshipJoinedEvent,
);
export const championshipLeft = createSocketAction(
  DOMAIN,
  'championshipLeft',
  getChampionshipLeftEvent,
);
export const championshipSubscriptionUpdated = createSocketAction(
  DOMAIN,
  'championshipSubscriptionUpdated',
  getChampionshipSubscriptionUpdatedEvent,
);

// Action creators for the events above, so that any slice can handle them with `addCase`.
export const championshipJoinedAction = createAction<ParticipationMessage>(
  championshipJoined.dataActionType,
);
export const championshipLeftAction = createAction<ParticipationMessage>(
  championshipLeft.dataActionType,
);
export const championshipSubscriptionUpdatedAction = createAction<ParticipationMessage>(
  championshipSubscriptionUpdated.dataActionType,
);

/**
 * Returns the tournament entry (`subscription`) of an event. The entry is either the event's entity
 * itself or nested in the entity.
 */
export function unwrapSubscription(
  message?: ParticipationMessage,
): Partial<Subscription> | undefined {
  const entity = message?.entity;
  if (!entity) return undefined;
  const {championship} = entity;
  const isNested = checkLeftType(entity, 'subscription');
  return isNested ? {championship, ...entity.subscription} : entity;
}

/** The events that change the number of participants in a championship. */
export const PARTICIPANT_COUNT_ACTIONS = [championshipJoinedAction, championshipLeftAction];

/** Returns the number of participants after an event, or undefined if the count was unknown. */
export function getNextParticipantCount(
  {type}: {type: string},
  count: number | null | undefined,
): number | undefined {
  if (typeof count !== 'number') return undefined;
  return Math.max(0, count + (type === championshipLeftAction.type ? -1 : 1));
}
