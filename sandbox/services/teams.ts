import type {Button, Control} from '../control';
import {type Call, Refusal, type Router} from '../http';
import type {Player} from '../world/players';
import {TEAMS} from '../world/story';
import type {Team} from '../world/teams';
import type {World} from '../world/world';
import {pageOf} from './paging';
import {fileAddress} from './upload';

const TEAM = '/teams/v1/teams/:id';

export function addTeamsService(router: Router, world: World, control: Control): void {
  const {teams} = world;
  const answer = (team: Team) => ({body: {payload: teams.record(team)}});

  /** Answers with the team, after a change that only some may make. */
  const change =
    (
      may: (team: Team, callerId: string, call: Call) => boolean,
      make: (team: Team, call: Call) => void,
    ) =>
    (call: Call) => {
      const {id} = world.caller(call);
      const team = teams.get(call.params.id ?? '');
      if (!may(team, id, call)) throw new Refusal(403, 'forbidden', 'You may not do that');
      make(team, call);
      return answer(team);
    };
  const leads = (team: Team, id: string) => team.leader === id;
  const manages = (team: Team, id: string) => leads(team, id) || team.officers.includes(id);
  const isConcerned = (_: Team, id: string, call: Call) => call.params.userId === id;
  const concerned = (call: Call) => world.player(call.params.userId ?? '');

  router.get('/teams/v1/teams', call => {
    world.caller(call);
    const game = call.query.get('game');
    const own = teams.of(call.query.get('user_id') ?? '');
    const listed = own.filter(team => !game || team.game === game);
    return {body: {payload: pageOf(listed, call).map(team => teams.record(team))}};
  });
  router.get(TEAM, call => {
    world.caller(call);
    return answer(teams.get(call.params.id ?? ''));
  });

  router.post('/teams/v1/teams', call => {
    const leader = world.caller(call);
    const {game, name, nickname, team_type} = call.body;
    if (!leader.email_verified) {
      throw new Refusal(403, 'email_not_verified', 'Verify your e-mail address first');
    }
    if (!leader.games[game])
      throw new Refusal(400, 'game_not_registered', 'Connect the game first');
    return answer(teams.create(leader, {game, name, nickname, team_type}));
  });
  router.delete(
    TEAM,
    change(leads, team => teams.disband(team)),
  );
  router.post(
    '/teams/v3/teams/:id/promote-temporary',
    change(leads, (team, {body}) => teams.promote(team, body.name)),
  );
  for (const picture of ['avatar', 'cover']) {
    router.put(
      `${TEAM}/${picture}`,
      change(manages, (team, call) =>
        teams.update(team, {
          [picture]: fileAddress(call, world.files.read(call.body.upload_id).id),
        }),
      ),
    );
  }

  router.post(
    `${TEAM}/invitation`,
    change(manages, (team, {body}) => teams.invite(team, world.player(body.user_id))),
  );
  router.put(
    `${TEAM}/invitation/:userId`,
    change(isConcerned, (team, call) => teams.answerInvitation(team, concerned(call), true)),
  );
  router.delete(
    `${TEAM}/invitation/:userId`,
    change(isConcerned, (team, call) => teams.answerInvitation(team, concerned(call), false)),
  );
  router.put(
    `${TEAM}/users/:userId`,
    change(leads, (team, call) => teams.setRole(team, concerned(call).id, call.body.role)),
  );
  router.delete(
    `${TEAM}/users/:userId`,
    change(
      (team, id, call) => isConcerned(team, id, call) || manages(team, id),
      (team, call) => {
        const player = concerned(call);
        teams.remove(team, player.id, player === world.caller(call) ? 'quit' : 'kicked');
      },
    ),
  );

  const button = (label: string, path: string, press: Button['press']) =>
    control.button({group: 'Friends and teams', label, path: `teams/${path}`, press});

  button('Invite me to a team', 'invite', player => {
    const team = teams.get(TEAMS.duskPatrol.id);
    teams.invite(team, player);
    return `${team.name} has invited ${player.nickname}.`;
  });
  button('A player leaves my team', 'quit', player => {
    const team = teams.of(player.id).find(({members_ids}) => members_ids.length > 1);
    const others = team?.members_ids.filter(id => id !== team.leader && id !== player.id);
    const quitter = others?.at(-1);
    if (!team || !quitter) throw new Refusal(409, 'no_teammate', 'Nobody is left to leave');
    teams.remove(team, quitter);
    return `${world.player(quitter).nickname} has left ${team.name}.`;
  });
  const ledByOthers = (player: Player): Team => {
    const team = teams.of(player.id).find(({leader}) => leader !== player.id);
    if (!team) throw new Refusal(409, 'no_team', `${player.nickname} leads every team`);
    return team;
  };
  button('Throw me out of a team', 'kick', player => {
    const team = ledByOthers(player);
    teams.remove(team, player.id, 'kicked');
    return `${player.nickname} is no longer in ${team.name}.`;
  });
  button('Make me leader of a team', 'lead', player => {
    const team = ledByOthers(player);
    teams.setRole(team, player.id, 'leader');
    return `${player.nickname} leads ${team.name}.`;
  });
}
