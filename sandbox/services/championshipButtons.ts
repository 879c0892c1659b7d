/*
 * Turns control commands and button presses into calls on the tournaments, entries, queues and
 * matches of the shared `world`. Commands take a tournament's ID from their path, while the
 * buttons about the player's own team or tournament let `getLatestEntry` choose what to act on.
 * The other buttons use fixed tournaments from the story. When there is nothing suitable to act
 * on, `throwConflict` ends the request with a 409; otherwise a button returns a sentence that
 * tells the player what has happened.
 */
import type {Button, Control} from '../control';
import {HttpError} from '../http';
import type {Player} from '../world/players';
import {TOURNAMENTS} from '../world/story';
import type {World} from '../world/world';

/** Adds commands for tests and buttons for the front page that change the state of tournaments. */
export function addChampionshipButtons(control: Control, world: World): void {
  const {tournaments} = world;
  const getJoinQueue = (id?: string) =>
    tournaments.get(id).queue ?? throwConflict('This tournament has no join queue');

  control.addCommand('tournaments/:id/advance', ({params}) => {
    const tournament = tournaments.get(params.id);
    tournament.advance();
    return {status: tournament.status};
  });
  control.addCommand('tournaments/:id/queue/join', ({params, body}) => {
    // This merges only the given delays, and does so before the player joins. Without `pace`,
    // `Object.assign` changes nothing.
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
    // Tournaments that are over are dropped first, so a player who has no others gets the conflict
    // at the end.
    const runningEntries = tournaments
      .getPlayerEntries(player.id)
      .filter(({tournament}) => !['finished', 'cancelled'].includes(tournament.status));
    // An entry is seeded if its team is listed in the tournament's `seed.teams`. Without that
    // list, the result is undefined and the entry counts as joined.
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
    // If the entries are S, A and B, and only S is seeded, the order is B, A, S. When B is
    // eliminated, A is chosen; when all three are out, it is B again. `find` stops at the first
    // hit, so later tournaments aren't activated by this search.
    return choices.find(isStillPlaying) ?? choices[0] ?? throwConflict('Join a tournament first');
  }
  const addButton = (label: string, path: string, press: Button['press']) =>
    control.addButton({group: 'Tournaments', label, path: `tournaments/${path}`, press});

  addButton('Propose a team to me', 'propose', player => {
    // The player has to join before `proposeTeams` runs, or the proposals would be made without
    // them.
    const queue = getJoinQueue(TOURNAMENTS.nightOpen.id);
    queue.join(player.id);
    queue.proposeTeams();
    return `You can now accept a team for ${TOURNAMENTS.nightOpen.name}.`;
  });
  addButton('Add a friend to my team', 'friend', player => {
    const {tournament, entry} = getLatestEntry(player);
    // This takes the first friend who has no entry in this tournament yet. If there is none,
    // `throwConflict` throws before `getPlayer` is called.
    const friend = world.getPlayer(
      player.friends.find(id => !tournament.entries.findByPlayer(id)) ??
        throwConflict('All of your friends have joined already'),
    );
    tournament.entries.addPlayer(entry, friend);
    return `${friend.nickname} has joined your team for ${tournament.seed.name}.`;
  });
  addButton('Make a teammate the captain', 'captain', player => {
    const {tournament, entry} = getLatestEntry(player);
    const newCaptainId =
      entry.roster.find(id => id !== entry.leader) ??
      throwConflict('Your team has no other player');
    // The current captain is passed as the acting player, whoever pressed the button. The check-in
    // and the removal below do the same.
    tournament.entries.update(entry, world.getPlayer(entry.leader), {leader: newCaptainId});
    return `${world.getPlayer(newCaptainId).nickname} is now your captain in ${tournament.seed.name}.`;
  });
  addButton('Check in my team', 'check-in', player => {
    const {tournament, entry} = getLatestEntry(player);
    tournament.entries.checkIn(entry, world.getPlayer(entry.leader));
    return `Your team is checked in for ${tournament.seed.name}.`;
  });
  addButton('Remove my team', 'strike', player => {
    const {tournament, entry} = getLatestEntry(player);
    tournament.entries.leave(entry, world.getPlayer(entry.leader));
    return `Your team was removed from ${tournament.seed.name}.`;
  });
  addButton('Cancel my tournament', 'cancel', player => {
    const {tournament} = getLatestEntry(player);
    // The presence of `play` marks a tournament as started. The check comes before `enterPhase`,
    // so a started tournament keeps its phase.
    if (tournament.play) throwConflict(`${tournament.seed.name} has already started`);
    tournament.enterPhase('cancelled');
    return `${tournament.seed.name} was canceled.`;
  });
  addButton('Move my tournament on', 'advance', player => {
    const {tournament} = getLatestEntry(player);
    // `advance` can change the status, so the old one is kept. If both are equal, the message
    // reports a played round instead of a new phase.
    const previousStatus = tournament.status;
    tournament.advance();
    return `${tournament.seed.name}: ${previousStatus === tournament.status ? 'a round is played' : tournament.status}.`;
  });
  addButton('Begin my next match', 'play', player => {
    const {tournament, entry} = getLatestEntry(player);
    // `includes` compares by identity, so `sides` must hold the same entry object that
    // `getLatestEntry` returned. Without `play`, without an open match or without a match ID, the
    // button ends in a conflict.
    const match = tournament.play?.currentMatches.find(
      ({sides, isOver}) => !isOver && sides.includes(entry),
    );
    world.matches.begin(
      match?.id ?? throwConflict(`You have no upcoming match in ${tournament.seed.name}`),
    );
    return `Your match in ${tournament.seed.name} has started.`;
  });
  addButton(`Play a round of ${TOURNAMENTS.grandMasters.name}`, 'round', () => {
    tournaments.get(TOURNAMENTS.grandMasters.id).advance();
    return 'The round is over, and its results are available.';
  });
  addButton(`Correct the result of ${TOURNAMENTS.autumnClash.name}`, 'correct', () => {
    tournaments.get(TOURNAMENTS.autumnClash.id).play?.swapFirstTwo();
    return 'The first two teams have swapped places.';
  });
}

/**
 * The return type `never` lets callers put this after `??` and still get a value that TypeScript
 * knows to be present.
 */
function throwConflict(reason: string): never {
  throw new HttpError(409, 'not_now', reason);
}
