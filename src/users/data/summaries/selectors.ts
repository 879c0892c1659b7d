import type {RootState} from '#/app/rootReducer';
import {createStableSelector} from '#/core/store/createStableSelector';
import {findBadgeOf, findLatestBadge, getBadgeTypeFromMembership} from './badges';

interface OfUser {
  userId?: string;
}

export const selectUserSummaries = (state: RootState) => state.userSummaries_next.entities;
export const selectUserSummary = (state: RootState, {userId}: OfUser) =>
  userId ? selectUserSummaries(state)[userId] : undefined;

export const selectUserSummariesV2 = (state: RootState) => state.userSummaries_next_v2.entities;
export const selectUserSummaryV2 = (state: RootState, {userId}: OfUser) =>
  userId ? selectUserSummariesV2(state)[userId] : undefined;

export const selectNickname = (state: RootState, user: OfUser) =>
  selectUserSummary(state, user)?.nickname;
export const selectAvatar = (state: RootState, user: OfUser) =>
  selectUserSummary(state, user)?.avatar;
export const selectCountry = (state: RootState, user: OfUser) =>
  selectUserSummary(state, user)?.country;
export const selectIsVerified = (state: RootState, user: OfUser) =>
  selectUserSummary(state, user)?.verified;
export const selectCountryV2 = (state: RootState, user: OfUser) =>
  selectUserSummaryV2(state, user)?.country;

export const selectBadgeType = (state: RootState, user: OfUser) =>
  getBadgeTypeFromMembership(selectUserSummary(state, user)?.memberships);

export function selectUserVerificationLevel(state: RootState, user: OfUser) {
  const level = selectUserSummaryV2(state, user)?.verification_level;
  return level === 1 || level === 2 || level === 3 ? level : undefined;
}

type SelectSummary = typeof selectUserSummary | typeof selectUserSummaryV2;

// A badge is found, not made: it is the same object as long as its summary is.
const latestBadgeIn = (select: SelectSummary) => () => (state: RootState, user: OfUser) =>
  findLatestBadge(select(state, user)?.organizer_badges);
const organizersBadgeIn =
  (select: SelectSummary) => () => (state: RootState, props: OfUser & {organizerId: string}) =>
    findBadgeOf(props.organizerId, select(state, props)?.organizer_badges);

export const makeSelectLatestUserOrganizerBadge = latestBadgeIn(selectUserSummary);
export const makeSelectLatestUserOrganizerBadgeV2 = latestBadgeIn(selectUserSummaryV2);
export const makeSelectUserOrganizerBadgeByOrganizerId = organizersBadgeIn(selectUserSummary);
export const makeSelectUserOrganizerBadgeByOrganizerIdV2 = organizersBadgeIn(selectUserSummaryV2);

export const makeSelectMissingUserSummaries = () =>
  createStableSelector(
    [selectUserSummaries, (_: RootState, {userIds}: {userIds?: readonly string[]}) => userIds],
    (summaries, userIds = []) => userIds.filter(id => !Object.hasOwn(summaries, id)),
  );
