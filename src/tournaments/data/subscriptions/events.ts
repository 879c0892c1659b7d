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

// The same pushed data, for the cases of any slice.
export const championshipJoinedAction = createAction<ParticipationMessage>(
  championshipJoined.dataActionType,
);
export const championshipLeftAction = createAction<ParticipationMessage>(
  championshipLeft.dataActionType,
);
export const championshipSubscriptionUpdatedAction = createAction<ParticipationMessage>(
  championshipSubscriptionUpdated.dataActionType,
);

/** The subscription that a pushed message is about, wherever it stands in it. */
export function unwrapSubscription(
  message?: ParticipationMessage,
): Partial<Subscription> | undefined {
  const entity = message?.entity;
  if (!entity) return undefined;
  const {championship} = entity;
  return checkLeftType(entity, 'subscription') ? {championship, ...entity.subscription} : entity;
}

/** The events that change how many take part. An update of a subscription doesn't. */
export const PARTICIPANT_COUNT_ACTIONS = [championshipJoinedAction, championshipLeftAction];

/** How many take part after one of these events. A count that isn't known stays so. */
export function getNextParticipantCount(
  {type}: {type: string},
  count: number | null | undefined,
): number | undefined {
  if (typeof count !== 'number') return undefined;
  return Math.max(0, count + (type === championshipLeftAction.type ? -1 : 1));
}
