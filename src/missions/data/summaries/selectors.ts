import type {RootState} from '#/app/rootReducer';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import {makeEntitySelector} from '#/core/store/recordStoreHelpers';
import type {MembershipSummary, WithUserId} from './types';

export const selectMembershipSummaryByRequest = createSelectEntityByRequest<MembershipSummary[]>();

export const selectUserMembershipsSummaries = makeEntitySelector(
  'userMembershipsSummaries',
  'userId',
);

const selectPlatformMembershipTypes = (state: RootState, user: WithUserId) =>
  (selectUserMembershipsSummaries(state, user) ?? [])
    .filter(({entityType}) => entityType === 'platform')
    .map(({membershipType}) => membershipType);

export const makeSelectMatchmakingBlockSlotsCount = () => (state: RootState, user: WithUserId) =>
  selectUserMembershipsSummaries(state, user)?.reduce((sum, {slots}) => sum + (slots ?? 0), 0);

/**
 * Returns "free" for users without a membership. Unlike `selectUserPlatformSubscriptionType`, this
 * prefers "unlimited" to "premium" and counts the league pass ("drevik") as "plus".
 */
export const makeSelectPlatformSubscriptionType = () => (state: RootState, user: WithUserId) => {
  const types = selectPlatformMembershipTypes(state, user);
  if (types.includes('unlimited')) return 'unlimited';
  if (types.includes('premium')) return 'premium';
  return types.some(Boolean) ? 'plus' : 'free';
};

/**
 * Returns undefined for users without a membership. Unlike `makeSelectPlatformSubscriptionType`,
 * this prefers "premium" to "unlimited" and ignores the league pass ("drevik").
 */
export function selectUserPlatformSubscriptionType(state: RootState, user: WithUserId) {
  const types = selectPlatformMembershipTypes(state, user);
  if (types.includes('premium')) return 'premium';
  if (types.includes('unlimited')) return 'unlimited';
  return types.some(type => type !== 'drevik') ? 'plus' : undefined;
}

export const makeSelectUserMembershipSummaryByOrganizerId =
  () => (state: RootState, args: WithUserId & {organizerId: string}) =>
    selectUserMembershipsSummaries(state, args)?.find(
      ({entityId}) => entityId === args.organizerId,
    );

export const selectHasUserDrevikSubscription = (state: RootState, user: WithUserId): boolean =>
  selectPlatformMembershipTypes(state, user).includes('drevik');
