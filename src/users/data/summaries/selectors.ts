/*
 * Reads user summaries from the two slices that hold them, one for each version of the service.
 * Single fields and badges are derived from the summary of the user in `userId`. None of these
 * selectors starts a request, so they give undefined for a user who isn't stored.
 * `makeSelectMissingUserSummaries` tells the fetching code which users the first version still
 * lacks.
 */
import type {RootState} from '#/app/rootReducer';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {findLatestBadge, findOrganizerBadge, getBadgeTypeFromMembership} from './badges';

interface WithUserId {
  userId?: string;
}

export const selectUserSummaries = (state: RootState) => state.userSummaries_next.entities;
export const selectUserSummary = makeEntitySelector('userSummaries_next', 'userId');

// The second version of the summaries also has the users' verification and skill levels.
export const selectUserSummariesV2 = (state: RootState) => state.userSummaries_next_v2.entities;
export const selectUserSummaryV2 = makeEntitySelector('userSummaries_next_v2', 'userId');

/**
 * The fields made with this come from the first version's slice, so they stay undefined if only
 * the second version was fetched.
 */
const makeSummaryFieldSelector = makeRecordPropSelector(selectUserSummary);

export const selectNickname = makeSummaryFieldSelector('nickname');
export const selectAvatar = makeSummaryFieldSelector('avatar');
export const selectCountry = makeSummaryFieldSelector('country');
export const selectIsVerified = makeSummaryFieldSelector('verified');
/**
 * Its value can differ from `selectCountry`, because the two slices are filled by separate
 * requests.
 */
export const selectCountryV2 = makeRecordPropSelector(selectUserSummaryV2)('country');

export const selectBadgeType = (state: RootState, user: WithUserId) =>
  getBadgeTypeFromMembership(selectUserSummary(state, user)?.memberships);

/**
 * Passes on only the levels 1, 2 and 3. A level of 0, for example, gives undefined, just like a
 * missing summary.
 */
export function selectUserVerificationLevel(state: RootState, user: WithUserId) {
  const level = selectUserSummaryV2(state, user)?.verification_level;
  return level === 1 || level === 2 || level === 3 ? level : undefined;
}

type SummarySelector = typeof selectUserSummary | typeof selectUserSummaryV2;

// These selectors return a badge object from the store, so they need no memoization. They are
// wrapped in functions only because all exports whose names start with `makeSelect` create
// selectors.
const createLatestBadgeSelectorFactory =
  (select: SummarySelector) => () => (state: RootState, user: WithUserId) =>
    findLatestBadge(select(state, user)?.organizer_badges);
const createOrganizerBadgeSelectorFactory =
  (select: SummarySelector) =>
  () =>
  (state: RootState, props: WithUserId & {organizerId: string}) =>
    findOrganizerBadge(props.organizerId, select(state, props)?.organizer_badges);

export const makeSelectLatestUserOrganizerBadge =
  createLatestBadgeSelectorFactory(selectUserSummary);
export const makeSelectLatestUserOrganizerBadgeV2 =
  createLatestBadgeSelectorFactory(selectUserSummaryV2);
export const makeSelectUserOrganizerBadgeByOrganizerId =
  createOrganizerBadgeSelectorFactory(selectUserSummary);
export const makeSelectUserOrganizerBadgeByOrganizerIdV2 =
  createOrganizerBadgeSelectorFactory(selectUserSummaryV2);

/**
 * An ID counts as missing if it has no entry. A user whom the server doesn't know has an entry
 * with only the ID, and so isn't listed again. Repeated IDs are kept: `['a', 'b', 'a']` gives
 * `['a', 'a']` if only `b` is stored, so callers remove duplicates before they send the IDs.
 */
export const makeSelectMissingUserSummaries = () =>
  createStableSelector(
    [selectUserSummaries, (_: RootState, {userIds}: {userIds?: readonly string[]}) => userIds],
    (summaries, userIds = []) => userIds.filter(id => !Object.hasOwn(summaries, id)),
  );
