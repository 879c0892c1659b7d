import type {Button, Control} from '../control';
import {HttpError} from '../http';
import type {Player} from '../world/players';
import {TOURNAMENTS} from '../world/story';
import type {World} from '../world/world';

/** Adds commands for tests and buttons for the front page that change the state of tournaments. */
export function addChampionshipButtons(control: Control, world: World): void {
  const {tournaments} = world;
  const getJoinQueue = (id?: string) =>
    tournaments.get(id).queue ?? throwConflict('This one has no join queue');

  control.addCommand('tournaments/:id/advance', ({params}) => {
    const tournament = tournaments.get(params.id);
    tournament.advance();
    return {status: tournament.status};
  });
  control.addCommand('tournaments/:id/queue/join', ({params, body}) => {
    Object.assign(getJoinQueue(params.id).delays, body.pace);
    return getJoinQueue(params.id).join(world.getPlayerByNickname(body.nickname).id);
  });
  control.addCommand('tournaments/:id/queue/wave', ({params}) =>
    getJoinQueue(params.id).proposeTeams(),
  );
  control.addCommand('tournaments/:id/queue/answer', ({params, body}) =>
    getJoinQueue(params.id).answerForOthers(
      world.getPlayerByNickname(body.nickname).id,
      body.doAccept,
    ),
  );

  /** Returns the tournament that the player has joined last, preferably one they can still win. */
  function getLatestEntry(player: Player) {
    const runningEntries = tournaments
      .getPlayerEntries(player.id)
      .filter(({tournament}) => !['finished', 'cancelled'].includes(tournament.status));
    const isSeeded = ({tournament: {seed}, entry}: (typeof runningEntries)[number]) =>
      seed.teams?.some(({id}) => id === entry.teamId);
    // Tournaments that the player joined come before those that they are in from the start.
    const choices = [
      ...runningEntries.filter(entry => !isSeeded(entry)).reverse(),
      ...runningEntries.filter(isSeeded),
    ];
    // Entries have no final status before `activate` has simulated the rounds played so far.
    const isStillPlaying = ({tournament, entry}: (typeof runningEntries)[number]) =>
      tournament.activate() &&
      !['eliminated', 'finished', 'cancelled'].includes(entry.status ?? '');
    return choices.find(isStillPlaying) ?? choices[0] ?? throwConflict('Join a tournament first');
  }
  const addButton = (label: string, path: string, press: Button['press']) =>
    control.addButton({group: 'Tournaments', label, path: `tournaments/${path}`, press});

  addButton('Propose me a team', 'propose', player => {
    const queue = getJoinQueue(TOURNAMENTS.nightOpen.id);
    queue.join(player.id);
    queue.proposeTeams();
    return `A team for ${TOURNAMENTS.nightOpen.name} waits for an answer.`;
  });
  addButton('A friend joins my team', 'friend', player => {
    const {tournament, entry} = getLatestEntry(player);
    const friend = world.getPlayer(
      player.friends.find(id => !tournament.entries.findByPlayer(id)) ??
        throwConflict('No friend is left'),
    );
    tournament.entries.addPlayer(entry, friend);
    return `${friend.nickname} has joined for ${tournament.seed.name}.`;
  });
  addButton('Hand my team to another captain', 'captain', player => {
    const {tournament, entry} = getLatestEntry(player);
    const newCaptainId =
      entry.roster.find(id => id !== entry.leader) ?? throwConflict('Nobody else plays');
    tournament.entries.update(entry, world.getPlayer(entry.leader), {leader: newCaptainId});
    return `${world.getPlayer(newCaptainId).nickname} is captain for ${tournament.seed.name}.`;
  });
  addButton('My captain checks in', 'check-in', player => {
    const {tournament, entry} = getLatestEntry(player);
    tournament.entries.checkIn(entry, world.getPlayer(entry.leader));
    return `Your team is checked in for ${tournament.seed.name}.`;
  });
  addButton('Strike my team off', 'strike', player => {
    const {tournament, entry} = getLatestEntry(player);
    tournament.entries.leave(entry, world.getPlayer(entry.leader));
    return `Your team is out of ${tournament.seed.name}.`;
  });
  addButton('Call my tournament off', 'cancel', player => {
    const {tournament} = getLatestEntry(player);
    if (tournament.play) throwConflict(`${tournament.seed.name} has begun`);
    tournament.enterPhase('cancelled');
    return `${tournament.seed.name} is called off.`;
  });
  addButton('Move my tournament on', 'advance', player => {
    const {tournament} = getLatestEntry(player);
    const previousStatus = tournament.status;
    tournament.advance();
    return `${tournament.seed.name}: ${previousStatus === tournament.status ? 'a round is played' : tournament.status}.`;
  });
  addButton('Begin my next match', 'play', player => {
    const {tournament, entry} = getLatestEntry(player);
    const match = tournament.play?.currentMatches.find(
      ({sides, isOver}) => !isOver && sides.includes(entry),
    );
    world.matches.begin(match?.id ?? throwConflict(`No match waits in ${tournament.seed.name}`));
    return `The match in ${tournament.seed.name} has begun.`;
  });
  addButton(`Play a round of ${TOURNAMENTS.grandMasters.name}`, 'round', () => {
    tournaments.get(TOURNAMENTS.grandMasters.id).advance();
    return 'The results are in.';
  });
  addButton(`Correct the result of ${TOURNAMENTS.autumnClash.name}`, 'correct', () => {
    tournaments.get(TOURNAMENTS.autumnClash.id).play?.swapFirstTwo();
    return 'The first two have changed places.';
  });
}

function throwConflict(reason: string): never {
  throw new HttpError(409, 'not_now', reason);
}
