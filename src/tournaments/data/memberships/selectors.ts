/*
 * Selects championship memberships from the store, and the permissions in them. Small transforms
 * filter or sort a list, and two factories chain them into selectors: both start from the
 * memberships of one user, who is either the current user or the one in the query. Each call of a
 * `make…` function creates a separate selector, so the caller should keep it instead of creating
 * one for every read.
 */
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {clientTimeNow} from '#/core/time/clock';
import {IN_MILLISECONDS} from '#/core/time/units';
import {TEAM_LEAGUES_TAG} from '../championship/constants/tournamentConstants';
import type {ChampionshipUserArgs} from '../subscriptions/types';
import {generateChampionshipMembershipId} from './requests';
import type {ChampionshipMembership, ChampionshipPermission} from './types';

export const selectChampionshipMemberships = (state: RootState) =>
  state.championshipMemberships_next.entities;

export const selectUserChampionshipPermissions = (
  state: RootState,
  {championshipId, userId}: ChampionshipUserArgs,
) =>
  getOwn(
    selectChampionshipMemberships(state),
    generateChampionshipMembershipId(championshipId, userId),
  )?.permissions;

/**
 * False can also mean that the membership isn't in the store, for example because it hasn't been
 * loaded yet.
 */
export const selectChampionshipUserCan = (
  state: RootState,
  {permission, ...userArgs}: ChampionshipUserArgs & {permission: ChampionshipPermission},
): boolean => selectUserChampionshipPermissions(state, userArgs)?.includes(permission) ?? false;

/**
 * The fields are optional because each selector uses only some of them. A missing field doesn't
 * match everything: without `gameId`, `filterByGame` keeps only championships whose game is
 * undefined too.
 */
interface MembershipQuery {
  userId?: string;
  gameId?: string;
  /**
   * "past" selects finished and cancelled championships. Other values select championships in
   * progress.
   */
  status?: string;
}

/** Filters or sorts memberships. The selectors below combine several of these functions. */
type MembershipTransform = (
  list: ChampionshipMembership[],
  query: MembershipQuery,
) => ChampionshipMembership[];

/**
 * A championship without a start time counts as 0, the start of 1970. It comes first when the
 * earliest is first, and last when the latest is.
 */
const getStartTime = ({championship}: ChampionshipMembership) =>
  championship.championshipStart ?? 0;

const filterJoined: MembershipTransform = list => list.filter(({teamId}) => teamId);
const filterInProgress: MembershipTransform = list =>
  list.filter(membership => membership.championshipStatus === 'inProgress');
const filterByGame: MembershipTransform = (list, {gameId}) =>
  list.filter(membership => membership.championship.game === gameId);
/**
 * A missing status selects championships in progress as well.
 */
const filterByStatus: MembershipTransform = (list, query) =>
  query.status === 'past'
    ? list.filter(
        ({championshipStatus}) =>
          championshipStatus === 'finished' || championshipStatus === 'cancelled',
      )
    : filterInProgress(list, query);
/**
 * A championship without tags is kept, because the optional call gives undefined.
 */
const excludeTeamLeagues: MembershipTransform = list =>
  list.filter(({championship}) => !championship.tags?.includes(TEAM_LEAGUES_TAG));
/**
 * `sort` changes its array in place, so the copy protects the caller's list. Memberships with
 * equal start times keep their order.
 */
const sortEarliestFirst: MembershipTransform = list =>
  [...list].sort((a, b) => getStartTime(a) - getStartTime(b));
const sortLatestFirst: MembershipTransform = list =>
  [...list].sort((a, b) => getStartTime(b) - getStartTime(a));

/**
 * Hands the result of each transform to the next one. Without transforms it returns the given list
 * itself. The query may be left out if no transform reads it, as in `getSortedJoinedMemberships`.
 */
const applyTransforms = (
  transforms: MembershipTransform[],
  list: ChampionshipMembership[],
  query: MembershipQuery = {},
) => transforms.reduce((memberships, transform) => transform(memberships, query), list);

/**
 * Keeps only championships that are in progress and in which the user plays. Sorts them by start
 * time.
 */
export const getSortedJoinedMemberships = (list: ChampionshipMembership[]) =>
  applyTransforms([filterJoined, filterInProgress, sortEarliestFirst], list);

/**
 * Makes each query field an input of its own, so a new query object with the same values gives the
 * same inputs.
 */
const makeQuerySelector =
  (name: keyof MembershipQuery) => (_: RootState, query?: MembershipQuery) =>
    query?.[name];

/**
 * Returns a function that creates a selector for the memberships of one user. The transforms are
 * applied to the selected memberships in order.
 */
const createSelectorFactory =
  (
    selectUser: (state: RootState, query?: MembershipQuery) => string | undefined,
    transforms: MembershipTransform[],
  ) =>
  () =>
    createStableSelector(
      [
        selectChampionshipMemberships,
        selectUser,
        makeQuerySelector('gameId'),
        makeQuerySelector('status'),
      ],
      (memberships, userId, gameId, status) =>
        applyTransforms(
          transforms,
          Object.values(memberships).filter(({user}) => user.id === userId),
          {gameId, status},
        ),
    );

/**
 * Team leagues stay in these lists, unlike in those of the factory below.
 */
const createCurrentUserSelectorFactory = (...transforms: MembershipTransform[]) =>
  createSelectorFactory(selectCurrentUserId, transforms);
/**
 * Removes team leagues before the other transforms run. The user comes from the query, so a call
 * without `userId` finds no membership that has a user ID.
 */
const createUserSelectorFactory = (...transforms: MembershipTransform[]) =>
  createSelectorFactory(makeQuerySelector('userId'), [excludeTeamLeagues, ...transforms]);

export const makeSelectCurrentUserChampionshipMemberships = createCurrentUserSelectorFactory();
export const makeSelectCurrentUserJoinedChampionshipMemberships = createCurrentUserSelectorFactory(
  filterJoined,
  filterInProgress,
);
export const makeSelectCurrentUserJoinedChampionshipMembershipsByGame =
  createCurrentUserSelectorFactory(filterJoined, filterInProgress, filterByGame);
export const makeSelectCurrentUserSortedJoinedChampionshipMemberships =
  createCurrentUserSelectorFactory(getSortedJoinedMemberships);
/**
 * The game filter can follow the sorting, because filtering keeps the order.
 */
export const makeSelectCurrentUserSortedJoinedChampionshipMembershipsByGame =
  createCurrentUserSelectorFactory(getSortedJoinedMemberships, filterByGame);
export const makeSelectCurrentUserChampionshipMembershipsByGameAndStatus =
  createCurrentUserSelectorFactory(filterByGame, filterByStatus);
export const makeSelectCurrentUserSortedChampionshipMembershipsByGameAndStatus =
  createCurrentUserSelectorFactory(filterByGame, filterByStatus, sortEarliestFirst);

/**
 * Applies both before and after the start.
 */
const UPCOMING_WINDOW_MINUTES = 200;

/** Selects a championship that starts soon or started recently (see `UPCOMING_WINDOW_MINUTES`). */
export function makeSelectCurrentUserUpcomingChampionship() {
  // Created once, outside the returned function, so that repeated calls share one selector and
  // only the time check runs again. The list isn't sorted: if several championships match, the
  // first in store order is returned.
  const selectJoined = makeSelectCurrentUserJoinedChampionshipMemberships();
  // Don't memoize the result, because it also depends on the current time.
  return (state: RootState) =>
    selectJoined(state).find(membership => {
      // Positive before the start and negative after it.
      const minutes = (getStartTime(membership) - clientTimeNow()) / IN_MILLISECONDS.ONE_MINUTE;
      // Rounds before comparing, so 200.4 minutes still count as 200 while 200.6 become 201 and
      // are too far away.
      return Math.abs(Math.round(minutes)) <= UPCOMING_WINDOW_MINUTES;
    });
}

export const makeSelectUserChampionshipMemberships = createUserSelectorFactory();
export const makeSelectJoinedChampionshipMemberships = createUserSelectorFactory(filterJoined);
export const makeSelectJoinedChampionshipMembershipsByGame = createUserSelectorFactory(
  filterJoined,
  filterByGame,
);
/**
 * Has no status filter, so finished and cancelled championships are included.
 */
export const makeSelectSortedJoinedChampionshipMemberships = createUserSelectorFactory(
  filterJoined,
  sortEarliestFirst,
);
export const makeSelectSortedJoinedChampionshipMembershipsByGame = createUserSelectorFactory(
  filterJoined,
  filterByGame,
  sortEarliestFirst,
);
/**
 * Goes by the status and not by the clock, so a championship whose start time has passed is
 * included while it is in progress. The latest start comes first.
 */
export const makeSelectSortedUpcomingChampionshipMembershipsByGame = createUserSelectorFactory(
  filterJoined,
  filterByGame,
  filterInProgress,
  sortLatestFirst,
);
