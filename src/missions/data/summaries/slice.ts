import type {Draft} from '@reduxjs/toolkit';
import {userSubscriptionsUpdate} from '#/auth/session/events';
import {getOwn} from '#/core/records';
import {storeOne} from '#/core/requests/caseReducers';
import {trackChange} from '#/core/requests/changeTracking';
import {createDomain, createEntitiesState, storeEntity} from '#/core/requests/createDomain';
import type {EntitiesState} from '#/core/requests/types';
import {membershipPaused, membershipsUpdated} from '../memberships/events';
import type {Membership} from '../memberships/types';
import {getUserMembershipSummaries} from './requests';
import type {MembershipSummary, WithUserId} from './types';

type State = Draft<EntitiesState<MembershipSummary[]>>;
type MembershipEvent<E> = {payload: {entity?: E}; meta: WithUserId};

/** Converts a membership from an event to a summary, because this slice stores only summaries. */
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

/** Copies `nicknameChange` from the known summaries, because events don't contain this field. */
const addNicknameBenefits = (
  newSummaries: MembershipSummary[],
  knownSummaries: MembershipSummary[] = [],
) =>
  newSummaries.map(summary => {
    const {nicknameChange} =
      knownSummaries.find(({productId}) => productId === summary.productId) ?? {};
    return nicknameChange ? {...summary, nicknameChange} : summary;
  });

/** Replaces a user's summaries. The new ones are created from the memberships in an event. */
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
  // `trackChange` makes the store ignore the response to a pending request. Don't call it while no
  // summaries are stored, because the store still needs that response.
  if (storedSummaries) trackChange(state, meta.userId);
  storeEntity(
    state,
    meta.userId,
    storedSummaries?.filter(({productId}) => productId !== pausedProductId) ?? [],
  );
}

/** Stores summaries of all memberships that aren't paused, by user ID. */
export const userMembershipsSummaries = createDomain(
  'userMembershipsSummaries',
  createEntitiesState<MembershipSummary[]>(),
)
  .addRequest(getUserMembershipSummaries, {
    success: storeOne(
      (_, {userId}) => userId,
      (state, userId, loadedSummaries, isOutdated) => {
        const storedSummaries = getOwn(state.entities, userId);
        // If an event has changed the summaries since the request, keep them. The response then only
        // adds `nicknameChange`.
        const summaries =
          isOutdated && storedSummaries
            ? addNicknameBenefits(storedSummaries, loadedSummaries)
            : loadedSummaries;
        storeEntity(state, userId, summaries);
      },
    ),
  })
  .addSocket(membershipsUpdated.dataActionType, replaceSummaries)
  .addSocket(userSubscriptionsUpdate.dataActionType, replaceSummaries)
  .addSocket(membershipPaused.dataActionType, removePausedSummary);
