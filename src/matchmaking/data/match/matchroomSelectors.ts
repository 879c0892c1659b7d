import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createStableSelector} from '#/core/store/createStableSelector';
import {selectUserSummaries} from '#/users/data/summaries/selectors';
import {findFactionKeyForUser, findMember, getVotedEntitiesByType} from './factions';
import {
  type MatchSelectorArgs,
  selectMatchCaptainPick,
  selectMatchFactionById,
  selectMatchPlacementConfig,
  selectMatchRosters,
  selectMatchTeams,
  selectMatchVoting,
} from './selectors';
import type {FactionKey} from './types';

type MatchUserArgs = MatchSelectorArgs & {userId?: string};
type MatchMemberArgs = MatchUserArgs & {factionId?: string};

/**
 * Creates a `makeSelect…` function for a role. The selector checks whether the signed-in user has
 * this role in one of the factions.
 */
const createRoleSelectorFactory = (role: 'leader' | 'coLeader') => () =>
  function selectHasRole(state: RootState, args: MatchSelectorArgs): boolean {
    const {faction1, faction2} = selectMatchTeams(state, args) ?? {};
    const userId = selectCurrentUserId(state);
    if (!userId || !faction1 || !faction2) return false;
    return faction1[role] === userId || faction2[role] === userId;
  };

export const makeSelectIsCurrentUserCaptain = createRoleSelectorFactory('leader');
export const makeSelectIsCurrentUserCoLeader = createRoleSelectorFactory('coLeader');

/**
 * Returns the key of the faction that the signed-in user leads or co-leads. Compares the leaders'
 * ids instead of searching the roster, because a leader might be missing there.
 */
export function selectFactionKeyLedByCurrentUser(
  state: RootState,
  args: MatchSelectorArgs,
): FactionKey | undefined {
  const userId = selectCurrentUserId(state);
  const teams = selectMatchTeams(state, args) ?? {};
  return Object.keys(teams).find(
    key => userId && [teams[key]?.leader, teams[key]?.coLeader].includes(userId),
  );
}

/** Selects the id of the captain whose turn it is to pick a player. */
export const makeSelectMatchCaptainPickUserIdTurnToPick =
  () =>
  (state: RootState, args: MatchSelectorArgs): string | undefined => {
    const pickingFactionKey = selectMatchCaptainPick(state, args)?.turn ?? '';
    const faction = selectMatchTeams(state, args)?.[pickingFactionKey];
    return findMember(faction, faction?.leader)?.id;
  };

/** Selects whether it is the signed-in user's turn to pick a player. */
export const makeSelectMatchCaptainPickIsSelfTurnToPick = () => {
  const selectPickerId = makeSelectMatchCaptainPickUserIdTurnToPick();
  return (state: RootState, args: MatchSelectorArgs): boolean => {
    const pickerId = selectPickerId(state, args);
    return pickerId !== undefined && pickerId === selectCurrentUserId(state);
  };
};

export const makeSelectMatchCurrentUserFactionKey =
  () => (state: RootState, args: MatchSelectorArgs) =>
    findFactionKeyForUser(selectMatchTeams(state, args), selectCurrentUserId(state));

export const makeSelectMatchUserFactionId = () => (state: RootState, args: MatchUserArgs) => {
  const teams = selectMatchTeams(state, args);
  return teams?.[findFactionKeyForUser(teams, args.userId) ?? '']?.id;
};

export const makeSelectMatchCurrentUserFactionId = () => {
  const selectFactionId = makeSelectMatchUserFactionId();
  return (state: RootState, {matchId}: MatchSelectorArgs) =>
    selectFactionId(state, {matchId, userId: selectCurrentUserId(state)});
};

export const makeSelectMatchFactionUser = () => (state: RootState, args: MatchMemberArgs) =>
  findMember(selectMatchFactionById(state, args), args.userId);

export const makeSelectMatchRosterMemberDivisionType = () => {
  const selectMember = makeSelectMatchFactionUser();
  return (state: RootState, args: MatchMemberArgs) =>
    selectMember(state, args)?.placementTier?.split('-')[0];
};

/** Selects the details of a league tier, such as its icon. */
export const makeSelectMatchPlacementConfig =
  () =>
  (state: RootState, {matchId, placementTier}: MatchSelectorArgs & {placementTier?: string}) =>
    selectMatchPlacementConfig(state, {matchId})?.find(({tier}) => tier === placementTier);

export const makeSelectMatchVotedEntitiesByType =
  () => (state: RootState, args: MatchSelectorArgs) => {
    const voting = selectMatchVoting(state, args);
    return voting && getVotedEntitiesByType(voting);
  };

/** Selects the ids of the players whose user summaries haven't been loaded yet. */
export const makeSelectMissingUserSummaryIdsForMatch = () =>
  createStableSelector([selectUserSummaries, selectMatchRosters], (summaries, players) =>
    players?.map(({id}) => id).filter(id => !Object.hasOwn(summaries, id)),
  );
