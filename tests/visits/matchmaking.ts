/*
 * Visits the check-in screen twice: for a match found through a matchmaking queue, and for a team
 * proposed by a tournament's own queue. Both set up the world in `params` and undo it in
 * `cleanUp`.
 */
import {makeId, TOURNAMENTS} from '#sandbox/world/story';
import type {Visits} from '../visit';

/**
 * One hour in milliseconds, far longer than a visit should take.
 */
const NEVER = 3_600_000;
/**
 * Set by `params` and read by `cleanUp`, which has to cancel the same match.
 */
let matchId = '';

export const visits: Visits = {
  MatchCheckin: [
    {
      params({world}) {
        const queue = world.queues.get(makeId(3, 1));
        world.queues.join(world.demoPlayer, queue, NEVER);
        matchId = world.queues.findMatch(queue, {accept: NEVER, checkIn: 118_000}) ?? '';
        return {matchId};
      },
      pauseMs: 400,
      presses: [['Accept', 'Waiting for players to accept (1/10)']],
      cleanUp({world}) {
        world.matches.cancel(matchId, 'somebody');
        world.queues.leave(world.demoPlayer.id, world.queues.get(makeId(3, 1)));
      },
    },
    {
      params({world}) {
        const {id, queue} = world.tournaments.get(TOURNAMENTS.nightOpen.id);
        // The delays are in place before the player joins and teams are proposed. Without a queue,
        // they land in a throwaway object.
        Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: NEVER, answer: 118_000});
        queue?.join(world.demoPlayer.id);
        queue?.proposeTeams();
        return {championshipId: id};
      },
      shows: TOURNAMENTS.nightOpen.name,
      // The app opens the check-in by itself, because the proposal arrives after this screen opens.
      pauseMs: 700,
      presses: [['Accept', 'Waiting for players to accept (1/5)']],
      cleanUp: ({world}) =>
        world.tournaments.get(TOURNAMENTS.nightOpen.id).queue?.leave(world.demoPlayer.id),
    },
  ],
};
