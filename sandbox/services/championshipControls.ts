/*
 * Lets tests and the front page drive tournaments by hand through commands and buttons. A command
 * addresses a tournament by the ID in its path; a button knows the player who pressed it, and
 * `own` finds the entry to act on unless the tournament is fixed by the story. The work itself is
 * done by the objects of `world`, which both kinds of control share, so a press continues from the
 * state that earlier commands left. `refuse` stops whatever can't be done now with a 409.
 */
import type {Button, Control} from '../control';
import {Refusal} from '../http';
import type {Player} from '../world/players';
import {TOURNAMENTS} from '../world/story';
import type {World} from '../world/world';

/** What moves tournaments on, for tests and on the front page. */
export function addChampionshipControls(control: Control, world: World): void {
  const {tournaments} = world;
  const queueOf = (id?: string) =>
    tournaments.get(id).queue ?? refuse('This one has no join queue');

  control.command('tournaments/:id/advance', ({params}) => {
    const tournament = tournaments.get(params.id);
    tournament.advance();
    return {status: tournament.status};
  });
  control.command('tournaments/:id/queue/join', ({params, body}) => {
    // The pace is set before joining, so that it is in place when the player enters the queue. A
    // body without `pace` leaves it as it was.
    Object.assign(queueOf(params.id).pace, body.pace);
    return queueOf(params.id).join(world.playerNamed(body.nickname).id);
  });
  control.command('tournaments/:id/queue/wave', ({params}) => queueOf(params.id).wave());
  control.command('tournaments/:id/queue/answer', ({params, body}) =>
    queueOf(params.id).answerForOthers(world.playerNamed(body.nickname).id, body.doAccept),
  );

  /** The one that the player has joined last, of those that are not over; if possible, not for them either. */
  function own(player: Player) {
    // The status is read here before `wake` has run, so this only removes tournaments already
    // known to be over.
    const running = tournaments
      .of(player.id)
      .filter(({tournament}) => !['finished', 'cancelled'].includes(tournament.status));
    // A tournament without `seed.teams` gives undefined here, which puts its entry among the
    // joined ones.
    const isSeeded = ({tournament: {seed}, entry}: (typeof running)[number]) =>
      seed.teams?.some(({id}) => id === entry.teamId);
    // Only the joined entries are reversed. From S1, S2, A, B, with S1 and S2 seeded, this makes
    // B, A, S1, S2.
    const choices = [
      ...running.filter(one => !isSeeded(one)).reverse(),
      ...running.filter(isSeeded),
    ];
    // Who is out shows once what was played before the start has been played.
    const isIn = ({tournament, entry}: (typeof running)[number]) =>
      tournament.wake() && !['eliminated', 'finished', 'cancelled'].includes(entry.status ?? '');
    // The first entry still in play wins. If there is none, the first choice is used although the
    // team is out, and only a player without any running tournament is refused.
    return choices.find(isIn) ?? choices[0] ?? refuse('Join a tournament first');
  }
  const button = (label: string, path: string, press: Button['press']) =>
    control.button({group: 'Tournaments', label, path: `tournaments/${path}`, press});

  button('Propose me a team', 'propose', player => {
    // `queueOf` refuses before anything is changed. After that, the player must be in the queue
    // before the wave that is meant to include them.
    const queue = queueOf(TOURNAMENTS.nightOpen.id);
    queue.join(player.id);
    queue.wave();
    return `A team for ${TOURNAMENTS.nightOpen.name} waits for an answer.`;
  });
  button('A friend joins my team', 'friend', player => {
    const {tournament, entry} = own(player);
    // A friend with an entry in this tournament is passed over, whichever team they play for.
    // `refuse` throws while the argument is evaluated, so `world.player` isn't called without an
    // ID.
    const friend = world.player(
      player.friends.find(id => !tournament.entries.of(id)) ?? refuse('No friend is left'),
    );
    tournament.entries.addPlayer(entry, friend);
    return `${friend.nickname} has joined for ${tournament.seed.name}.`;
  });
  button('Hand my team to another captain', 'captain', player => {
    const {tournament, entry} = own(player);
    // The first player of the roster who isn't the leader takes over. A team of one is refused.
    const heir = entry.roster.find(id => id !== entry.leader) ?? refuse('Nobody else plays');
    // The change is made in the name of the old captain, not of the player who pressed the button.
    tournament.entries.update(entry, world.player(entry.leader), {leader: heir});
    return `${world.player(heir).nickname} is captain for ${tournament.seed.name}.`;
  });
  button('My captain checks in', 'check-in', player => {
    const {tournament, entry} = own(player);
    tournament.entries.checkIn(entry, world.player(entry.leader));
    return `Your team is checked in for ${tournament.seed.name}.`;
  });
  button('Strike my team off', 'strike', player => {
    const {tournament, entry} = own(player);
    tournament.entries.leave(entry, world.player(entry.leader));
    return `Your team is out of ${tournament.seed.name}.`;
  });
  button('Call my tournament off', 'cancel', player => {
    const {tournament} = own(player);
    // `refuse` throws, so `enter` isn't reached once there is a `play`.
    if (tournament.play) refuse(`${tournament.seed.name} has begun`);
    tournament.enter('cancelled');
    return `${tournament.seed.name} is called off.`;
  });
  button('Move my tournament on', 'advance', player => {
    const {tournament} = own(player);
    // This must be read before `advance`, because the message depends on whether the status has
    // changed.
    const before = tournament.status;
    tournament.advance();
    return `${tournament.seed.name}: ${before === tournament.status ? 'a round is played' : tournament.status}.`;
  });
  button('Begin my next match', 'play', player => {
    const {tournament, entry} = own(player);
    // Finished matches are skipped, and `sides` has to contain this very entry object. Before the
    // tournament has a `play`, nothing is found and the press is refused.
    const bout = tournament.play?.current.find(
      ({sides, isOver}) => !isOver && sides.includes(entry),
    );
    world.matches.begin(bout?.id ?? refuse(`No match waits in ${tournament.seed.name}`));
    return `The match in ${tournament.seed.name} has begun.`;
  });
  button(`Play a round of ${TOURNAMENTS.grandMasters.name}`, 'round', () => {
    tournaments.get(TOURNAMENTS.grandMasters.id).advance();
    return 'The results are in.';
  });
  button(`Correct the result of ${TOURNAMENTS.autumnClash.name}`, 'correct', () => {
    tournaments.get(TOURNAMENTS.autumnClash.id).play?.correct();
    return 'The first two have changed places.';
  });
}

/**
 * As this never returns, it can stand after `??` or in a plain `if`, and no code behind it runs
 * with a missing value.
 */
function refuse(reason: string): never {
  throw new Refusal(409, 'not_now', reason);
}
