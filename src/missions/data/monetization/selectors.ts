import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getOwn} from '#/core/records';
import {isOfKind, TYPES} from '../memberships/constants';
import type {EntityRef} from './types';

export const makeRecordId = (entityId: string, entityType: string, tier?: number | string) =>
  [entityId, entityType, ...(tier ? [tier] : [])].join('_');

const selectEntity = (state: RootState) => state.monetization_next.entity;
const selectMemberships = (state: RootState) => selectEntity(state).memberships;

export const selectUserPromotions = (state: RootState) => selectEntity(state).promotions;

const makeSelectSlots = (name: string) => (state: RootState) =>
  selectEntity(state).slotsBenefits.find(benefit => benefit.name === name)?.slots;

export const makeSelectGameSlotsBenefit = () => makeSelectSlots('game');
export const makeSelectPremiumSlotsBenefit = () => makeSelectSlots('premium');

export const selectEntityProductsById = (state: RootState, {entityId, entityType}: EntityRef) =>
  getOwn(selectEntity(state).productsByEntity, makeRecordId(entityId, entityType));

export const selectEntityProductByNickname = (
  state: RootState,
  args: EntityRef & {productNickname: string},
) =>
  selectEntityProductsById(state, args)?.find(
    ({productNickname}) => productNickname === args.productNickname,
  );

export const selectUserPlatformMemberships = createSelector([selectMemberships], memberships =>
  memberships.filter(isOfKind('platform')),
);

const selectOfType = (state: RootState, {membershipType}: {membershipType: string}) =>
  selectUserPlatformMemberships(state).find(held => held.membershipType === membershipType);

export const makeSelectUserPlatformMembershipByType = () => selectOfType;
export const makeSelectUserPremiumMembership = () => (state: RootState) =>
  selectOfType(state, {membershipType: TYPES.premium.value});
export const makeSelectUserUnlimitedMembership = () => (state: RootState) =>
  selectOfType(state, {membershipType: TYPES.unlimited.value});

/** Here everybody but the platform counts as an organizer. */
export const makeSelectUserOrganizerMembership = (organizerId?: string) => (state: RootState) =>
  organizerId
    ? selectMemberships(state).find(
        held => !isOfKind('platform')(held) && held.entityDetails?.entityId?.id === organizerId,
      )
    : undefined;
