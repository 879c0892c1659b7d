import {screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {noOvertaking} from '#/core/requests/overtaking';
import {renderInApp} from '../../../tests/renderInApp';
import {Score} from './Score';

const factions = {faction1: {score: 13}, faction2: {score: 9}};

test.each<[string, object, string]>([
  ['nobody has won, and nothing was counted', {}, '0 - 0'],
  ['there is only a winner', {winner: 'faction2'}, 'L - W'],
  ['it was counted', {winner: 'faction1', factions}, '13 - 9'],
])('the score where %s', (_, summaryResults, score) => {
  const m = {id: 'm', state: 'FINISHED', summaryResults};
  renderInApp(<Score matchId="m" />, {
    state: {
      matches: {entities: {m}, requests: {}, ...noOvertaking()},
    } as unknown as Partial<RootState>,
  });
  const texts = screen.getAllByText(/./).map(({props}) => props.children);
  expect(texts.slice(0, 3).join('')).toBe(score);
});
