import {setTimeout as wait} from 'node:timers/promises';
import {openRoute, see} from '../../e2e/player';
import {stageMatch} from '../../tests/matches';
import {countDraws, inBrowser} from '../browser';
import type {Figures} from '../measure';

const VIEWS = ['Room', 'MatchroomHeader', 'MatchroomBody', 'Democracy', 'Banner', 'CountDown'];

/** Counts the draws of a room in which the captains vote. */
const inVote = (happen: 'vote' | 'tick') => () =>
  inBrowser(async ({openAs, sandbox: {world}}) => {
    const page = await openAs();
    const matchId = stageMatch(world, 'VOTING');
    await openRoute(page, 'Matchroom', {matchId});
    await see(page, 'Harbour');
    // The room has slid in.
    await wait(2000);
    return countDraws(page, VIEWS, () => {
      if (happen === 'tick') return wait(3000);
      const {captain, record} = world.matches.voteOf(matchId);
      world.matches.castVote(matchId, captain, {...record.conditions, entity: 0});
      return see(page, 'Dropped');
    });
  });

export const figures: Figures = {
  'Draws of the match room for a pushed vote': inVote('vote'),
  'Draws of the match room for three seconds of its countdown': inVote('tick'),
};
