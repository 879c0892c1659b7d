/*
 * Reads promotions, slots, products and memberships from the single entity object of the
 * `monetization_next` slice. Products are looked up by a key made of the entity's ID and type, the
 * others by searching a list. The memberships are this slice's own list, separate from the
 * entities in `memberships_next`.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {isForEntityType, TYPES} from '../memberships/constants';
import type {EntityRef} from './types';

/**
 * Creates the key for an entity's data, such as "123_organizer", or "123_organizer_2" for tier 2.
 */
export const makeRecordId = (entityId: string, entityType: string, tier?: number | string) =>
  [entityId, entityType, ...(tier ? [tier] : [])].join('_');

const selectMonetization = (state: RootState) => state.monetization_next.entity;
const selectMemberships = (state: RootState) => selectMonetization(state).memberships;

export const selectUserPromotions = (state: RootState) => selectMonetization(state).promotions;

/**
 * Gives undefined if no benefit has that name, which differs from a benefit with 0 slots.
 */
const makeSelectSlots = (name: string) => (state: RootState) =>
  selectMonetization(state).slotsBenefits.find(benefit => benefit.name === name)?.slots;

export const makeSelectGameSlotsBenefit = () => makeSelectSlots('game');
export const makeSelectPremiumSlotsBenefit = () => makeSelectSlots('premium');

/**
 * Builds the key without a tier, so the products of organizer 123 are expected under
 * "123_organizer".
 */
export const selectEntityProductsById = (state: RootState, {entityId, entityType}: EntityRef) =>
  getOwn(selectMonetization(state).productsByEntity, makeRecordId(entityId, entityType));

/**
 * Undefined can mean that the entity's products aren't stored or that none has the nickname.
 */
export const selectEntityProductByNickname = (
  state: RootState,
  args: EntityRef & {productNickname: string},
) =>
  selectEntityProductsById(state, args)?.find(
    ({productNickname}) => productNickname === args.productNickname,
  );

/**
 * Memoized, because `filter` would otherwise return a new array on each call and make subscribed
 * components render again.
 */
export const selectUserPlatformMemberships = createSelector([selectMemberships], memberships =>
  memberships.filter(isForEntityType('platform')),
);

/**
 * Returns the first match and doesn't check `paused`, so a paused membership is found too.
 */
const selectMembershipByType = (state: RootState, {membershipType}: {membershipType: string}) =>
  selectUserPlatformMemberships(state).find(
    membership => membership.membershipType === membershipType,
  );

/**
 * Hands out the same function each time. That works because the selector keeps no cache of its own
 * that callers could disturb.
 */
export const makeSelectUserPlatformMembershipByType = () => selectMembershipByType;
export const makeSelectUserPremiumMembership = () => (state: RootState) =>
  selectMembershipByType(state, {membershipType: TYPES.premium.value});
export const makeSelectUserUnlimitedMembership = () => (state: RootState) =>
  selectMembershipByType(state, {membershipType: TYPES.unlimited.value});

/**
 * Returns the membership with which the user supports an organizer. Every entity except the
 * platform itself counts as an organizer.
 */
export const makeSelectUserOrganizerMembership = (organizerId?: string) => (state: RootState) =>
  organizerId
    ? selectMemberships(state).find(
        membership =>
          !isForEntityType('platform')(membership) &&
          membership.entityDetails?.entityId?.id === organizerId,
      )
    : undefined;
