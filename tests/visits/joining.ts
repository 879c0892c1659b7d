import type {Sandbox} from '#sandbox/sandbox';
import {GAMES, TEAMS} from '#sandbox/world/story';
import type {Visit, Visits} from '../visit';

const idOf = ({world}: Sandbox, name: string) =>
  world.tournaments.all().find(({seed}) => seed.name === name)?.id ?? '';

const premade = (sandbox: Sandbox) => ({
  championshipId: idOf(sandbox, 'Premade Masters'),
  teamId: TEAMS.fiveAlive.id,
});

/** The demo player joins by easy join, alone or with their team, and withdraws afterwards. */
const easyJoin = (name: string, teamId?: string): Visit<{id: string}> => ({
  params(sandbox) {
    const {demoPlayer, tournaments} = sandbox.world;
    const {id, entries} = tournaments.get(idOf(sandbox, name));
    entries.join(demoPlayer, teamId ?? demoPlayer.id, {roster: [demoPlayer.id]});
    return {id};
  },
  shows: 'Not ready',
  leave(sandbox) {
    const {demoPlayer, tournaments} = sandbox.world;
    const {entries} = tournaments.get(idOf(sandbox, name));
    const entry = entries.of(demoPlayer.id);
    if (entry) entries.leave(entry, demoPlayer);
  },
});

export const visits: Visits = {
  Championship: [
    {...easyJoin('Second Thoughts'), presses: [['Invite', 'Invite by link']]},
    {
      ...easyJoin('Early Birds', TEAMS.fiveAlive.id),
      presses: [['Manage team', 'Plays in matches, manages roster & votes']],
    },
  ],
  JoinScreeningStep: {
    params: sandbox => ({
      championshipId: idOf(sandbox, 'Campus Series'),
      step: {
        id: 'conduct',
        text: {title: 'Code of conduct', description: 'Be **kind**.', consent: {message: 'I will'}},
      },
    }),
    shows: 'Code of conduct',
  },
  JoinScreeningSteps: {
    params: sandbox => ({championshipId: idOf(sandbox, 'Campus Series')}),
    shows: 'Link your game platform',
    presses: [['Code of conduct', 'I will keep to this']],
  },
  JoinSoloQueue: {
    params: sandbox => ({championshipId: idOf(sandbox, 'Lone Wolves')}),
    shows: 'Find teammates',
  },
  SelectTeam: {
    params: sandbox => ({championshipId: idOf(sandbox, 'Premade Masters'), game: GAMES.siege.id}),
    shows: TEAMS.fiveAlive.name,
  },
  TeamManage: {
    params: sandbox => ({...premade(sandbox), isJoinTournament: true}),
    shows: 'Team roster',
    presses: [['Player 1', 'Starting lineup']],
  },
  TeamMembers: {
    params({world}) {
      const {entries} = world.tournaments.all()[0] ?? {};
      return {tournamentTeam: entries?.all[0] && entries.subscription(entries.all[0]).team};
    },
    shows: 'demo',
  },
  TeamPlayersSelection: {
    params: sandbox => ({
      ...premade(sandbox),
      mode: 'coach',
      localSubscription: {roster: [sandbox.world.demoPlayer.id]},
    }),
    shows: 'Cannot be a player or substitute',
  },
};
