import type {Draft} from '@reduxjs/toolkit';
import {userSubscriptionsUpdate} from '#/auth/session/events';
import {getOwn} from '#/core/records';
import {storeOne} from '#/core/requests/caseReducers';
import {
  type ChangeTracking,
  createChangeTracking,
  isResponseOutdated,
  trackChange,
  trackRequestStart,
} from '#/core/requests/changeTracking';
import {createDomain, createEntitiesState, storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {membershipPaused, membershipsUpdated} from '../memberships/events';
import type {Membership} from '../memberships/types';
import {getUserMembershipSummaries} from './requests';
import type {MembershipSummary, WithUserId} from './types';

type SummariesState = EntitiesState<MembershipSummary[]> & ChangeTracking;
type State = Draft<SummariesState>;
type MembershipEvent<E> = {payload: {entity?: E}; meta: WithUserId};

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

/** A push says nothing of the nickname benefit. */
const addNicknameBenefits = (
  newSummaries: MembershipSummary[],
  knownSummaries: MembershipSummary[] = [],
) =>
  newSummaries.map(summary => {
    const {nicknameChange} =
      knownSummaries.find(({productId}) => productId === summary.productId) ?? {};
    return nicknameChange ? {...summary, nicknameChange} : summary;
  });

/** The pushed list takes the place of the held one. */
function replaceSummaries(state: State, {payload, meta}: MembershipEvent<Membership[]>): void {
  if (!Array.isArray(payload.entity)) return;
  trackChange(state, meta.userId);
  const newSummaries = payload.entity
    .filter(({paused}) => !paused)
    .map(membershipUpdateToMembershipSummaryConverter);
  state.entities[meta.userId] = addNicknameBenefits(
    newSummaries,
    getOwn(state.entities, meta.userId),
  );
}

function removePausedSummary(state: State, {payload, meta}: MembershipEvent<Membership>): void {
  const pausedProductId = payload.entity?.productSummary?.productNumber?.productId;
  const storedSummaries = getOwn(state.entities, meta.userId);
  // Without a list, the one that may be on its way is needed.
  if (storedSummaries) trackChange(state, meta.userId);
  storeEntity(
    state,
    meta.userId,
    storedSummaries?.filter(({productId}) => productId !== pausedProductId) ?? [],
  );
}

const initialState: SummariesState = {...createEntitiesState(), ...createChangeTracking()};

/** The memberships that aren't paused, by user. */
export const userMembershipsSummaries = createDomain('userMembershipsSummaries', initialState)
  .addRequest(getUserMembershipSummaries, {
    request: trackRequestStart,
    success: (state, action) =>
      storeOne<MembershipSummary[], WithUserId>(
        (_, {userId}) => userId,
        (_, userId, fetched) => {
          const storedSummaries =
            isResponseOutdated(state, action, userId) && getOwn(state.entities, userId);
          const list = fetched as MembershipSummary[];
          storeEntity(
            state,
            userId,
            storedSummaries ? addNicknameBenefits(storedSummaries, list) : list,
          );
        },
      )(state, action),
  })
  .addSocket(membershipsUpdated.dataActionType, replaceSummaries)
  .addSocket(userSubscriptionsUpdate.dataActionType, replaceSummaries)
  .addSocket(membershipPaused.dataActionType, removePausedSummary);
