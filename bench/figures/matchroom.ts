import {setTimeout as wait} from 'node:timers/promises';
import {openRoute, see} from '../../e2e/pageActions';
import {stageMatch} from '../../tests/stageMatch';
import {countRenders, runInBrowser} from '../browser';
import type {Figures} from '../measure';

const VIEWS = ['Room', 'MatchroomHeader', 'MatchroomBody', 'Democracy', 'Banner', 'CountDown'];

/** Counts the renders of a match room while the captains vote on the maps. */
const countRendersInVote = (action: 'vote' | 'tick') => () =>
  runInBrowser(async ({openAppAs, sandbox: {world}}) => {
    const page = await openAppAs();
    const matchId = stageMatch(world, 'VOTING');
    await openRoute(page, 'Matchroom', {matchId});
    await see(page, 'Harbour');
    // Wait until the opening animation of the screen has ended.
    await wait(2000);
    return countRenders(page, VIEWS, () => {
      if (action === 'tick') return wait(3000);
      const {currentCaptain, record} = world.matches.getVote(matchId);
      world.matches.castVote(matchId, currentCaptain, {...record.conditions, entity: 0});
      return see(page, 'Dropped');
    });
  });

export const figures: Figures = {
  'Renders of the match room after an event for a vote': countRendersInVote('vote'),
  'Renders of the match room during three seconds of its countdown': countRendersInVote('tick'),
};
