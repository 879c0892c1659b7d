/*
 * Serves teams: listing, creating, changing and disbanding them, and handling their invitations
 * and members. Routes that change an existing team are built by `createChangeHandler` from a rule
 * that says who may do it and a function that does it, so the permission check can't be forgotten
 * in a single route. The rules `isLeader`, `canManage` and `isTargetUser` are shared between them.
 * The control buttons act on `world.teams` directly and play the part of other players.
 */
import type {Button, Control} from '../control';
import {type ApiRequest, HttpError, type Router} from '../http';
import type {Player} from '../world/players';
import {TEAMS} from '../world/story';
import type {Team} from '../world/teams';
import type {World} from '../world/world';
import {getPage} from './getPage';
import {getFileUrl} from './upload';

const TEAM = '/teams/v1/teams/:id';

export function addTeamsService(router: Router, world: World, control: Control): void {
  const {teams} = world;
  const createResponse = (team: Team) => ({body: {payload: teams.toRecord(team)}});

  /** Creates a handler that changes a team if the caller may do so, and returns the new team. */
  const createChangeHandler =
    (
      canChange: (team: Team, callerId: string, request: ApiRequest) => boolean,
      applyChange: (team: Team, request: ApiRequest, callerId: string) => void,
    ) =>
    (request: ApiRequest) => {
      // The order matters: the caller and the team must be known before the rule can be checked,
      // and nothing changes until it passes. The response is built from the same `team` object
      // afterwards, so `applyChange` has to change that object in place.
      const {id} = world.authenticate(request);
      const team = teams.get(request.params.id ?? '');
      if (!canChange(team, id, request))
        throw new HttpError(403, 'forbidden', 'You may not do that');
      applyChange(team, request, id);
      return createResponse(team);
    };
  const isLeader = (team: Team, id: string) => team.leader === id;
  // Officers may do what this rule guards, but disbanding, promoting and setting roles need
  // `isLeader`.
  const canManage = (team: Team, id: string) => isLeader(team, id) || team.officers.includes(id);
  // The unused first parameter keeps the signature that `createChangeHandler` expects.
  const isTargetUser = (_: Team, id: string, request: ApiRequest) => request.params.userId === id;
  const getTargetUser = (request: ApiRequest) => world.getPlayer(request.params.userId ?? '');

  router.get('/teams/v1/teams', request => {
    world.authenticate(request);
    const game = request.query.get('game');
    const joinedTeams = teams.getJoinedTeams(request.query.get('user_id') ?? '');
    // Without a `game` parameter all joined teams stay. Filtering comes before paging, so that
    // pages aren't left with gaps.
    const filteredTeams = joinedTeams.filter(team => !game || team.game === game);
    return {body: {payload: getPage(filteredTeams, request).map(team => teams.toRecord(team))}};
  });
  router.get(TEAM, request => {
    world.authenticate(request);
    return createResponse(teams.get(request.params.id ?? ''));
  });

  router.post('/teams/v1/teams', request => {
    const leader = world.authenticate(request);
    // Only these four fields are passed on, so a request can't set others, such as the leader.
    const {game, name, nickname, team_type} = request.body;
    if (!leader.email_verified) {
      throw new HttpError(403, 'email_not_verified', 'Verify your e-mail address first');
    }
    if (!leader.games[game])
      throw new HttpError(400, 'game_not_registered', 'Connect the game first');
    return createResponse(teams.create(leader, {game, name, nickname, team_type}));
  });
  router.delete(
    TEAM,
    createChangeHandler(isLeader, team => teams.disband(team)),
  );
  router.post(
    '/teams/v3/teams/:id/promote-temporary',
    createChangeHandler(isLeader, (team, {body}) => teams.promote(team, body.name)),
  );
  // Both pictures work alike: the loop variable is the last part of the path and also the name of
  // the field to update.
  for (const picture of ['avatar', 'cover']) {
    router.put(
      `${TEAM}/${picture}`,
      createChangeHandler(canManage, (team, request) =>
        teams.update(team, {
          [picture]: getFileUrl(request, world.files.read(request.body.upload_id).id),
        }),
      ),
    );
  }

  router.post(
    `${TEAM}/invitation`,
    createChangeHandler(canManage, (team, {body}, callerId) =>
      teams.invite(team, world.getPlayer(body.user_id), callerId),
    ),
  );
  // PUT accepts the invitation and the DELETE below declines it. Only the invited player may do
  // either, so a leader can't answer for somebody else.
  router.put(
    `${TEAM}/invitation/:userId`,
    createChangeHandler(isTargetUser, (team, request) =>
      teams.answerInvitation(team, getTargetUser(request), true),
    ),
  );
  router.delete(
    `${TEAM}/invitation/:userId`,
    createChangeHandler(isTargetUser, (team, request) =>
      teams.answerInvitation(team, getTargetUser(request), false),
    ),
  );
  router.put(
    `${TEAM}/users/:userId`,
    createChangeHandler(isLeader, (team, request) =>
      teams.setRole(team, getTargetUser(request).id, request.body.role),
    ),
  );
  // Players may remove themselves, which is leaving, while the leader and officers may remove
  // others.
  router.delete(
    `${TEAM}/users/:userId`,
    createChangeHandler(
      (team, id, request) => isTargetUser(team, id, request) || canManage(team, id),
      (team, request) => {
        const player = getTargetUser(request);
        // Compares objects, not ids, so it relies on `getPlayer` and `authenticate` returning the
        // same object for the same player. Otherwise a player who leaves would be recorded as
        // kicked.
        teams.remove(team, player.id, player === world.authenticate(request) ? 'quit' : 'kicked');
      },
    ),
  );

  const addButton = (label: string, path: string, press: Button['press']) =>
    control.addButton({group: 'Friends and teams', label, path: `teams/${path}`, press});

  addButton('Invite me to a team', 'invite', player => {
    const team = teams.get(TEAMS.duskPatrol.id);
    // Checked up front so that a second press explains itself instead of inviting the player
    // again.
    if (team.pending_members_ids.includes(player.id)) {
      const message = `${team.name} has already invited ${player.nickname}.`;
      throw new HttpError(409, 'already_invited', message);
    }
    teams.invite(team, player, team.leader);
    return `${team.name} has invited ${player.nickname}. The bell on Home shows the invitation.`;
  });
  addButton('Let a teammate leave my team', 'quit', player => {
    const team = teams.getJoinedTeams(player.id).find(({members_ids}) => members_ids.length > 1);
    // The leader and the player who pressed the button must stay. With the leader A, the player B
    // and the members A, B, C and D, the others are C and D, and D leaves.
    const others = team?.members_ids.filter(id => id !== team.leader && id !== player.id);
    const leavingId = others?.at(-1);
    if (!team || !leavingId)
      throw new HttpError(409, 'no_teammate', 'No team of yours has a player who could leave');
    teams.remove(team, leavingId);
    return `${world.getPlayer(leavingId).nickname} has left ${team.name}.`;
  });
  // Shared by the two buttons below. Both need a team that the player doesn't lead yet, and
  // without one they end with this 409.
  const findTeamLedByOthers = (player: Player): Team => {
    const team = teams.getJoinedTeams(player.id).find(({leader}) => leader !== player.id);
    if (!team)
      throw new HttpError(
        409,
        'no_team',
        `${player.nickname} is in no team that somebody else leads`,
      );
    return team;
  };
  addButton('Remove me from a team', 'kick', player => {
    const team = findTeamLedByOthers(player);
    // Passes 'kicked' explicitly, as the route does when a manager removes somebody.
    teams.remove(team, player.id, 'kicked');
    return `${player.nickname} is no longer in ${team.name}.`;
  });
  addButton('Make me the leader of a team', 'lead', player => {
    const team = findTeamLedByOthers(player);
    teams.setRole(team, player.id, 'leader');
    return `${player.nickname} leads ${team.name}.`;
  });
}
