import type {RootState} from '#/app/rootReducer';
import {selectFriendsIds} from '#/auth/currentUser/friends';
import {getOwn} from '#/core/records';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import {byNickname} from '#/users/data/nicknames';
import {selectUserSummaries} from '#/users/data/summaries/selectors';
import {selectGames} from '#/users/data/user/selectors';
import {type TeamMemberEntry, type TeamRecord, TeamStatus} from './types';

export const selectTeams = (state: RootState) => state.teams_next.entities;
export const selectTeam = makeEntitySelector('teams_next', 'teamId');

const field = makeRecordPropSelector(selectTeam);

export const selectTeamName = field('name');
export const selectTeamAvatar = field('avatar');
export const selectTeamCoverImage = field('cover');
export const selectTeamGame = field('game');
export const selectTeamStatus = field('status');
export const selectTeamLeader = field('leader');
export const selectOfficerIds = field('officers');
export const selectTeamMembers = field('members');
export const selectMemberIds = field('members_ids');
export const selectPendingMembers = field('pending_members');
export const selectPendingMemberIds = field('pending_members_ids');

export const selectTeamMember = (state: RootState, props: {teamId?: string; memberId?: string}) =>
  selectTeamMembers(state, props)?.find(({guid}) => guid === props.memberId);

export const selectTeamMemberAvatar = makeRecordPropSelector(selectTeamMember)('avatar');
export const selectTeamMemberNickname = makeRecordPropSelector(selectTeamMember)('nickname');

const gameIdOf = (_: RootState, {gameId}: {gameId?: string}) => gameId;
const userIdOf = (_: RootState, {userId}: {userId?: string}) => userId;
const currentUserIdOf = (_: RootState, props: {currentUserId?: string}) => props.currentUserId;

const has = (ids?: string[] | null, id?: string) => id !== undefined && Boolean(ids?.includes(id));
const teamsOf = (teams: Record<string, TeamRecord>, userId?: string) =>
  Object.values(teams).filter(team => has(team.members_ids, userId));

export const selectTeamsForGame = createStableSelector([selectTeams, gameIdOf], (teams, gameId) =>
  Object.values(teams).filter(team => team.game === gameId),
);

export const makeSelectUserTeams = () =>
  createStableSelector([selectTeams, userIdOf], (teams, userId) =>
    Object.keys(teams).length ? teamsOf(teams, userId) : undefined,
  );

export const makeSelectUserTeamsByGame = () =>
  createStableSelector([selectTeams, userIdOf, gameIdOf], (teams, userId, gameId) =>
    teamsOf(teams, userId).filter(team => team.game === gameId),
  );

/** The leader, then the officers, then members and invited players alike; each by nickname. */
export const makeSelectSortedMembers = () =>
  createStableSelector(
    [selectTeamMembers, selectPendingMembers, selectOfficerIds, selectTeamLeader],
    (members, pending, officers, leader): TeamMemberEntry[] => {
      if (!members || !leader) return [];
      const entries = new Map([...members, ...(pending ?? [])].map(entry => [entry.guid, entry]));
      const rank = ({guid}: TeamMemberEntry) => (guid === leader ? 0 : has(officers, guid) ? 1 : 2);
      const compare = byNickname();
      return [...entries.values()].sort((a, b) => rank(a) - rank(b) || compare(a, b));
    },
  );

/** The friends who play the team's game and aren't in the team. */
export const makeSelectTeamInviteUserSummaries = () =>
  createStableSelector(
    [selectFriendsIds, selectUserSummaries, selectTeamGame, selectMemberIds],
    (friendsIds, summaries, game, memberIds) =>
      game
        ? friendsIds
            ?.flatMap(id => getOwn(summaries, id) ?? [])
            .filter(({id, games}) => has(games, game) && !has(memberIds, id))
            .sort(byNickname())
        : undefined,
  );

/**
 * The teams that `currentUserId` manages, whose game `userId` plays and which they aren't in. Into a
 * temporary one its tournament alone invites.
 */
export const makeSelectTeamsYouCanInviteUserTo = () =>
  createStableSelector(
    [selectTeams, selectGames, userIdOf, currentUserIdOf],
    (teams, games, userId, currentUserId) =>
      (games ?? undefined) &&
      teamsOf(teams, currentUserId).filter(
        team =>
          team.status !== TeamStatus.Temporary &&
          (team.leader === currentUserId || has(team.officers, currentUserId)) &&
          getOwn(games, team.game) !== undefined &&
          !has(team.members_ids, userId),
      ),
  );
