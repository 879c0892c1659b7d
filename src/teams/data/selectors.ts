/*
 * Reads teams from the `teams_next` state and derives lists from them. Small selectors for single
 * fields serve as inputs of the derived ones. The `makeSelect…` functions return a new selector on
 * each call, so components with different arguments needn't share one. A component should create
 * its selector once and keep it, as `useStatSeries` does with its own.
 */
import type {RootState} from '#/app/rootReducer';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {createNicknameComparator} from '#/users/data/createNicknameComparator';
import {selectUserSummaries} from '#/users/data/summaries/selectors';
import {selectGames} from '#/users/data/user/selectors';
import {type TeamMemberEntry, type TeamRecord, TeamStatus} from './types';

export const selectTeams = (state: RootState) => state.teams_next.entities;
export const selectTeam = makeEntitySelector('teams_next', 'teamId');

/**
 * Turns a field name into a selector that reads this field from the team given by `teamId`.
 */
const makeTeamPropSelector = makeRecordPropSelector(selectTeam);

export const selectTeamName = makeTeamPropSelector('name');
export const selectTeamAvatar = makeTeamPropSelector('avatar');
export const selectTeamCoverImage = makeTeamPropSelector('cover');
export const selectTeamGame = makeTeamPropSelector('game');
export const selectTeamStatus = makeTeamPropSelector('status');
export const selectTeamLeader = makeTeamPropSelector('leader');
export const selectOfficerIds = makeTeamPropSelector('officers');
export const selectTeamMembers = makeTeamPropSelector('members');
export const selectMemberIds = makeTeamPropSelector('members_ids');
export const selectPendingMembers = makeTeamPropSelector('pending_members');
export const selectPendingMemberIds = makeTeamPropSelector('pending_members_ids');

/**
 * Searches only the joined members, so an invited player isn't found here, although
 * `makeSelectSortedMembers` includes them. The result is undefined if the members aren't loaded or
 * no `guid` matches.
 */
export const selectTeamMember = (state: RootState, props: {teamId?: string; memberId?: string}) =>
  selectTeamMembers(state, props)?.find(({guid}) => guid === props.memberId);

export const selectTeamMemberAvatar = makeRecordPropSelector(selectTeamMember)('avatar');
export const selectTeamMemberNickname = makeRecordPropSelector(selectTeamMember)('nickname');

/**
 * Returns the bare id, not the props. Props are often a new object on each call, which would look
 * like a changed input every time.
 */
const selectGameIdArg = (_: RootState, {gameId}: {gameId?: string}) => gameId;
const selectUserIdArg = (_: RootState, {userId}: {userId?: string}) => userId;
const selectCurrentUserIdArg = (_: RootState, props: {currentUserId?: string}) =>
  props.currentUserId;

/**
 * A missing list or an undefined id counts as "not included", so callers don't need their own
 * checks.
 */
const includesId = (ids?: string[] | null, id?: string) =>
  id !== undefined && Boolean(ids?.includes(id));
/**
 * Looks only at `members_ids`, so an open invitation doesn't make someone a member.
 */
const filterTeamsByMember = (teams: Record<string, TeamRecord>, userId?: string) =>
  Object.values(teams).filter(team => includesId(team.members_ids, userId));

export const selectTeamsForGame = createStableSelector(
  [selectTeams, selectGameIdArg],
  (teams, gameId) => Object.values(teams).filter(team => team.game === gameId),
);

/**
 * An empty store gives undefined, meaning that no teams are loaded. As soon as it holds any team,
 * a user without teams gets an empty array.
 */
export const makeSelectUserTeams = () =>
  createStableSelector([selectTeams, selectUserIdArg], (teams, userId) =>
    Object.keys(teams).length ? filterTeamsByMember(teams, userId) : undefined,
  );

/**
 * Returns an empty array even if no teams are loaded, unlike `makeSelectUserTeams`.
 */
export const makeSelectUserTeamsByGame = () =>
  createStableSelector([selectTeams, selectUserIdArg, selectGameIdArg], (teams, userId, gameId) =>
    filterTeamsByMember(teams, userId).filter(team => team.game === gameId),
  );

/**
 * Selects the leader, then the officers, then all other members and invited players. Each group is
 * sorted by nickname.
 */
export const makeSelectSortedMembers = () =>
  createStableSelector(
    [selectTeamMembers, selectPendingMembers, selectOfficerIds, selectTeamLeader],
    (members, pending, officers, leader): TeamMemberEntry[] => {
      // Without the members or the leader there is nothing to rank, so the list stays empty.
      if (!members || !leader) return [];
      // Keyed by `guid`, so a player in both lists appears once. The pending entry wins, because
      // it comes later.
      const membersById = new Map(
        [...members, ...(pending ?? [])].map(entry => [entry.guid, entry]),
      );
      // The leader is checked first and gets 0 even if the officers include the same id.
      const getRoleRank = ({guid}: TeamMemberEntry) =>
        guid === leader ? 0 : includesId(officers, guid) ? 1 : 2;
      const compareNicknames = createNicknameComparator();
      // Sorts a copy, because `sort` works in place. An officer and a plain member give 1 - 2 =
      // -1, so the officer comes first. Two officers give 0, and the nicknames decide.
      return [...membersById.values()].sort(
        (a, b) => getRoleRank(a) - getRoleRank(b) || compareNicknames(a, b),
      );
    },
  );

/** Selects the friends who can join a team. They play the team's game and aren't members yet. */
export const makeSelectTeamInviteUserSummaries = () =>
  createStableSelector(
    [selectFriendsIds, selectUserSummaries, selectTeamGame, selectMemberIds],
    (friendsIds, summaries, game, memberIds) =>
      game
        ? friendsIds
            ?.flatMap(id => getOwn(summaries, id) ?? [])
            .filter(({id, games}) => includesId(games, game) && !includesId(memberIds, id))
            .sort(createNicknameComparator())
        : undefined,
  );

/**
 * Selects the teams to which `currentUserId` can invite `userId`. Returns undefined until the games
 * are loaded. Excludes temporary teams, because their players are invited through the tournament.
 */
export const makeSelectTeamsYouCanInviteUserTo = () =>
  createStableSelector(
    [selectTeams, selectGames, selectUserIdArg, selectCurrentUserIdArg],
    (teams, games, userId, currentUserId) =>
      (games ?? undefined) &&
      filterTeamsByMember(teams, currentUserId).filter(
        team =>
          team.status !== TeamStatus.Temporary &&
          (team.leader === currentUserId || includesId(team.officers, currentUserId)) &&
          getOwn(games, team.game) !== undefined &&
          !includesId(team.members_ids, userId),
      ),
  );
