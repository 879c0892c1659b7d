import {drawnArea} from './drawnArea';

/** From the queue through the match room to the result. */
export const match = drawnArea({
  pages: ['Matchroom', 'Matches', 'Hub', 'SetResults', 'TeamLineup', 'MatchCheckin'],
  presses: [
    ...['Play', 'Leave queue', 'Accept', 'Go to matchroom', 'Pick', 'Drop', 'Call admin'],
    ...['Set result', 'Review results', 'Confirm results', 'Dispute', 'Save', 'Retry'],
  ],
  others: ['find-match', 'captain-match', 'advance-match', 'advance-match'],
});
