/*
 * Visits the screens for joining a tournament, from screening steps and team selection to managing
 * a joined team. Tournaments are looked up by their seed name in the sandbox's world when a
 * visit's params are computed. The visits to joined tournaments change that world: `params` adds
 * an entry and `cleanUp` removes it, which lets two visits use 'Second Thoughts' one after the
 * other.
 */
import type {Sandbox} from '#sandbox/sandbox';
import {GAMES, TEAMS} from '#sandbox/world/story';
import type {Visit, Visits} from '../visit';

/**
 * Returns an empty string when no tournament has this name, so a renamed seed doesn't fail here
 * but wherever the id is used.
 */
const getChampionshipId = ({world}: Sandbox, name: string) =>
  world.tournaments.getAllTournaments().find(({seed}) => seed.name === name)?.id ?? '';

const getPremadeTeamParams = (sandbox: Sandbox) => ({
  championshipId: getChampionshipId(sandbox, 'Premade Masters'),
  teamId: TEAMS.fiveAlive.id,
});

/**
 * Opens a tournament that the demo player has joined with a new team or with the given one.
 * Afterwards, the team leaves the tournament.
 */
const createEasyJoinVisit = (
  name: string,
  {captain = 'demo', teamId}: {captain?: string; teamId?: string} = {},
): Visit<{id: string}> => ({
  // The captain enters with a roster of one, then the demo player is added to that entry. With
  // 'Mirelle' as captain, the demo player is a member of somebody else's team; by default, both
  // are the same player. Without a `teamId`, the leader's own id serves as the team's id.
  params(sandbox) {
    const {world} = sandbox;
    const {id, entries} = world.tournaments.get(getChampionshipId(sandbox, name));
    const leader = world.getPlayerByNickname(captain);
    const entry = entries.join(leader, teamId ?? leader.id, {roster: [leader.id]});
    entries.addPlayer(entry, world.demoPlayer);
    return {id};
  },
  shows: 'Not ready',
  // Looks the entry up again through the demo player, and leaves in the name of its leader, who
  // may be another player. Does nothing if the entry is already gone.
  cleanUp(sandbox) {
    const {world} = sandbox;
    const {entries} = world.tournaments.get(getChampionshipId(sandbox, name));
    const entry = entries.findByPlayer(world.demoPlayer.id);
    if (entry) entries.leave(entry, world.getPlayer(entry.leader));
  },
});

export const visits: Visits = {
  Championship: [
    {...createEasyJoinVisit('Second Thoughts'), presses: [['Invite', 'Invite by link']]},
    {
      ...createEasyJoinVisit('Early Birds', {teamId: TEAMS.fiveAlive.id}),
      presses: [['Manage team', 'Plays in matches, manages roster & votes']],
    },
    createEasyJoinVisit('Second Thoughts', {captain: 'Mirelle'}),
  ],
  JoinScreeningStep: {
    params: sandbox => ({
      championshipId: getChampionshipId(sandbox, 'Campus Series'),
      step: {
        id: 'conduct',
        text: {title: 'Code of conduct', description: 'Be **kind**.', consent: {message: 'I will'}},
      },
    }),
    shows: 'Code of conduct',
  },
  JoinScreeningSteps: {
    params: sandbox => ({championshipId: getChampionshipId(sandbox, 'Campus Series')}),
    shows: 'Link your game platform',
    presses: [['Code of conduct', 'I will keep to this']],
  },
  JoinSoloQueue: {
    params: sandbox => ({championshipId: getChampionshipId(sandbox, 'Lone Wolves')}),
    shows: 'Find teammates',
  },
  SelectTeam: {
    params: sandbox => ({
      championshipId: getChampionshipId(sandbox, 'Premade Masters'),
      game: GAMES.siege.id,
    }),
    shows: TEAMS.fiveAlive.name,
  },
  TeamManage: {
    params: sandbox => ({...getPremadeTeamParams(sandbox), isJoinTournament: true}),
    shows: 'Team roster',
    presses: [['Player 1', 'Starting lineup']],
  },
  TeamMembers: {
    // Uses the first entry of the first tournament, whichever that is. If there is no tournament
    // or no entry, `tournamentTeam` is undefined.
    params({world}) {
      const {entries} = world.tournaments.getAllTournaments()[0] ?? {};
      return {
        tournamentTeam:
          entries?.allEntries[0] && entries.toSubscription(entries.allEntries[0]).team,
      };
    },
    shows: 'demo',
  },
  TeamPlayersSelection: {
    // The demo player is already in the local roster, which is why choosing a coach shows that a
    // player can't take this role.
    params: sandbox => ({
      ...getPremadeTeamParams(sandbox),
      mode: 'coach',
      localSubscription: {roster: [sandbox.world.demoPlayer.id]},
    }),
    shows: 'Cannot be a player or substitute',
  },
};
