/*
 * Reads tournament entries from the store by ID, by championship or by participant. Lookups by
 * participant go through one memoized function keyed by the entries record and the two IDs, so its
 * result is reused until the slice changes an entry. The selectors for a team, a registration ID
 * or a captain build on the lookup by ID and give undefined if a link in the chain is missing.
 */
import {createSelector, weakMapMemoize} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import type {WithChampionshipId} from '../championship/types';
import {includesUser} from './lineUp';
import type {ChampionshipUserArgs, Subscription} from './types';

/**
 * Returns the stored record itself, not a copy. The memoized selectors depend on that, because a
 * new object per call would defeat their caches.
 */
export const selectChampionshipSubscriptions = (state: RootState) =>
  state.championshipSubscriptions.entities;

/**
 * Without a championship ID the result is empty. This check also keeps entries that have no
 * championship from matching an undefined ID.
 */
const filterByChampionship = (
  subscriptions: Record<string, Subscription>,
  championshipId?: string,
) =>
  championshipId
    ? Object.values(subscriptions).filter(({championship}) => championship?.id === championshipId)
    : [];

/**
 * Finds the user's tournament entry (`subscription`). Memoized, because many components call this
 * on every store change and there can be a thousand entries.
 */
const findUserSubscription = weakMapMemoize(
  (subscriptions: Record<string, Subscription>, championshipId?: string, userId?: string) =>
    filterByChampionship(subscriptions, championshipId).find(subscription =>
      includesUser(subscription, userId),
    ),
);

/** Returns a new array on every call, so components must compare it with `shallowEqual`. */
export const selectChampionshipSubscriptionsByChampionshipId = (
  state: RootState,
  {championshipId}: Partial<WithChampionshipId>,
) => filterByChampionship(selectChampionshipSubscriptions(state), championshipId);

/**
 * Returns the stored entry itself, so components need no special comparison. If either ID is
 * missing, the result is undefined, because `includesUser` rejects an undefined user.
 */
export const selectChampionshipSubscriptionByUserId = (
  state: RootState,
  {championshipId, userId}: Partial<ChampionshipUserArgs>,
) => findUserSubscription(selectChampionshipSubscriptions(state), championshipId, userId);

/** Selects all tournament entries (`subscriptions`) of the signed-in user. */
export const selectCurrentUserSubscriptions = createStableSelector(
  [selectChampionshipSubscriptions, selectCurrentUserId],
  (subscriptions, userId) =>
    Object.values(subscriptions).filter(subscription => includesUser(subscription, userId)),
);

/** Selects the signed-in user's tournament entry (`subscription`). */
export const makeSelectCurrentUserChampionshipSubscription = () =>
  createSelector(
    [
      selectChampionshipSubscriptions,
      (_: RootState, {championshipId}: Partial<WithChampionshipId>) => championshipId,
      selectCurrentUserId,
    ],
    findUserSubscription,
  );

export const selectSubscription = makeEntitySelector('championshipSubscriptions', 'id');
const makeSubscriptionPropSelector = makeRecordPropSelector(selectSubscription);
export const selectSubscriptionTeam = makeSubscriptionPropSelector('team');
/**
 * Applies the property selector twice: first from the entry to its registration, then from the
 * registration to its ID.
 */
export const selectSubscriptionRegistrationId = makeRecordPropSelector(
  makeSubscriptionPropSelector('registration'),
)('id');

/**
 * Resolves the captain's ID to the member object of the team. With leader 'u2' and members 'u1'
 * and 'u2', it returns the object of 'u2'. It returns undefined if the entry, its leader or its
 * member list is missing, or if the leader is not among the members.
 */
export function selectSubscriptionLeader(state: RootState, props: {id?: string}) {
  const {team, leader} = selectSubscription(state, props) ?? {};
  return leader ? team?.members?.find(({id}) => id === leader) : undefined;
}
