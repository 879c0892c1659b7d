import type {Draft} from '@reduxjs/toolkit';
import {userSubscriptionsUpdate} from '#/auth/session/events';
import {getOwn} from '#/core/records';
import {storeOne} from '#/core/requests/cases';
import {createDomain, emptyEntities, storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {membershipPaused, membershipsUpdated} from '../memberships/events';
import type {Membership} from '../memberships/types';
import {getUserMembershipSummaries} from './requests';
import type {MembershipSummary, OfUser} from './types';

type State = Draft<EntitiesState<MembershipSummary[]>>;
type Pushed<E> = {payload: {entity?: E}; meta: OfUser};

export function membershipUpdateToMembershipSummaryConverter(
  membership: Membership,
): MembershipSummary {
  const {userId, membershipType, slots, entityDetails, productSummary} = membership;
  return {
    userId,
    entityId: entityDetails?.entityId?.id,
    entityType: entityDetails?.entityId?.type,
    entityName: entityDetails?.entityName,
    productId: productSummary?.productNumber?.productId,
    productName: productSummary?.productName,
    productNickname: productSummary?.productNickname,
    membershipType,
    slots,
  };
}

/** The pushed list is the whole truth, but says nothing of the nickname benefit. */
function takeUpdate(state: State, {payload, meta}: Pushed<Membership[]>): void {
  if (!Array.isArray(payload.entity)) return;
  const held = getOwn(state.entities, meta.userId);
  state.entities[meta.userId] = payload.entity
    .filter(({paused}) => !paused)
    .map(membershipUpdateToMembershipSummaryConverter)
    .map(summary => {
      const {nicknameChange} = held?.find(({productId}) => productId === summary.productId) ?? {};
      return nicknameChange ? {...summary, nicknameChange} : summary;
    });
}

function dropPaused(state: State, {payload, meta}: Pushed<Membership>): void {
  const paused = payload.entity?.productSummary?.productNumber?.productId;
  const held = getOwn(state.entities, meta.userId) ?? [];
  storeEntity(
    state,
    meta.userId,
    held.filter(({productId}) => productId !== paused),
  );
}

/** The memberships that aren't paused, by user. */
export const userMembershipsSummaries = createDomain(
  'userMembershipsSummaries',
  emptyEntities<MembershipSummary[]>(),
)
  .addRequest(getUserMembershipSummaries, {success: storeOne((_, {userId}) => userId)})
  .addSocket(membershipsUpdated.dataActionType, takeUpdate)
  .addSocket(userSubscriptionsUpdate.dataActionType, takeUpdate)
  .addSocket(membershipPaused.dataActionType, dropPaused);
