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

export const selectChampionshipUserCan = (
  state: RootState,
  {permission, ...who}: ChampionshipUserArgs & {permission: ChampionshipPermission},
): boolean => selectUserChampionshipPermissions(state, who)?.includes(permission) ?? false;

interface Query {
  userId?: string;
  gameId?: string;
  /** "past", or anything else for those in progress. */
  status?: string;
}

/** One step on the way from a user's memberships to a list. */
type Step = (list: ChampionshipMembership[], query: Query) => ChampionshipMembership[];

const startOf = ({championship}: ChampionshipMembership) => championship.championshipStart ?? 0;

const joined: Step = list => list.filter(({teamId}) => teamId);
const inProgress: Step = list => list.filter(one => one.championshipStatus === 'inProgress');
const ofGame: Step = (list, {gameId}) => list.filter(one => one.championship.game === gameId);
const ofStatus: Step = (list, query) =>
  query.status === 'past'
    ? list.filter(({championshipStatus: is}) => is === 'finished' || is === 'cancelled')
    : inProgress(list, query);
const noTeamLeagues: Step = list =>
  list.filter(({championship}) => !championship.tags?.includes(TEAM_LEAGUES_TAG));
const earliestFirst: Step = list => [...list].sort((a, b) => startOf(a) - startOf(b));
const latestFirst: Step = list => [...list].sort((a, b) => startOf(b) - startOf(a));

const follow = (steps: Step[], list: ChampionshipMembership[], query: Query = {}) =>
  steps.reduce((rest, step) => step(rest, query), list);

/** Of what a read has returned, those that the user still plays in, the earliest first. */
export const listJoined = (list: ChampionshipMembership[]) =>
  follow([joined, inProgress, earliestFirst], list);

const field = (name: keyof Query) => (_: RootState, query?: Query) => query?.[name];

const maker =
  (selectUser: (state: RootState, query?: Query) => string | undefined, steps: Step[]) => () =>
    createStableSelector(
      [selectChampionshipMemberships, selectUser, field('gameId'), field('status')],
      (all, userId, gameId, status) =>
        follow(
          steps,
          Object.values(all).filter(({user}) => user.id === userId),
          {gameId, status},
        ),
    );

const own = (...steps: Step[]) => maker(selectCurrentUserId, steps);
const anybodys = (...steps: Step[]) => maker(field('userId'), [noTeamLeagues, ...steps]);

export const makeSelectCurrentUserChampionshipMemberships = own();
export const makeSelectCurrentUserJoinedChampionshipMemberships = own(joined, inProgress);
export const makeSelectCurrentUserJoinedChampionshipMembershipsByGame = own(
  joined,
  inProgress,
  ofGame,
);
export const makeSelectCurrentUserSortedJoinedChampionshipMemberships = own(listJoined);
export const makeSelectCurrentUserSortedJoinedChampionshipMembershipsByGame = own(
  listJoined,
  ofGame,
);
export const makeSelectCurrentUserChampionshipMembershipsByGameAndStatus = own(ofGame, ofStatus);
export const makeSelectCurrentUserSortedChampionshipMembershipsByGameAndStatus = own(
  ofGame,
  ofStatus,
  earliestFirst,
);

const NEAR_MINUTES = 200;

/** The first that starts within a few hours of now, before or after. */
export function makeSelectCurrentUserUpcomingChampionship() {
  const selectJoined = makeSelectCurrentUserJoinedChampionshipMemberships();
  // Not memoised: the answer changes with the time too.
  return (state: RootState) =>
    selectJoined(state).find(one => {
      const minutes = (startOf(one) - clientTimeNow()) / IN_MILLISECONDS.ONE_MINUTE;
      return Math.abs(Math.round(minutes)) <= NEAR_MINUTES;
    });
}

export const makeSelectUserChampionshipMemberships = anybodys();
export const makeSelectJoinedChampionshipMemberships = anybodys(joined);
export const makeSelectJoinedChampionshipMembershipsByGame = anybodys(joined, ofGame);
export const makeSelectSortedJoinedChampionshipMemberships = anybodys(joined, earliestFirst);
export const makeSelectSortedJoinedChampionshipMembershipsByGame = anybodys(
  joined,
  ofGame,
  earliestFirst,
);
export const makeSelectSortedUpcomingChampionshipMembershipsByGame = anybodys(
  joined,
  ofGame,
  inProgress,
  latestFirst,
);
