/*
 * Checks the score between the factions, the faction buttons and the announcements of state
 * changes. The components read a match from a prepared store, and the last test then changes that
 * match with update events. The scroll progress is a plain object with the value 0, which stands
 * for the expanded header.
 */
import {act, screen} from '@testing-library/react-native';
import {AccessibilityInfo} from 'react-native';
import type {SharedValue} from 'react-native-reanimated';
import type {RootState} from '#/app/rootReducer';
import {matchStateUpdated} from '#/matchmaking/data/match/events';
import {renderInApp} from '../../../tests/renderInApp';
import {Score} from './Score';
import {TwoFactionHeader} from './TwoFactionHeader';

const createState = (match: object) =>
  ({
    matches: {entities: {m: {id: 'm', ...match}}},
  }) as unknown as Partial<RootState>;

const factions = {faction1: {score: 13}, faction2: {score: 9}};

// Scores take precedence over the winner. Without scores, a winner turns the two sides into
// letters, so a win of `faction2` gives `L - W`. Without either, both sides show 0.
test.each<[string, object, string]>([
  ['there is neither a winner nor a score', {}, '0 - 0'],
  ['there is only a winner', {winner: 'faction2'}, 'L - W'],
  ['there is a score', {winner: 'faction1', factions}, '13 - 9'],
])('shows the right score if %s', (_, summaryResults, score) => {
  renderInApp(<Score matchId="m" />, {state: createState({state: 'FINISHED', summaryResults})});
  // The pattern matches any text that isn't empty. The first three are the left score, the
  // separator and the right score. The status below them is cut off.
  const texts = screen.getAllByText(/./).map(({props}) => props.children);
  expect(texts.slice(0, 3).join('')).toBe(score);
});

test('opens the players of a team, but not of a bye', () => {
  // The bye has no roster, so it gets no press handler and its button is disabled.
  const teams = {faction1: {name: 'Owls', roster: [{id: 'ann'}]}, faction2: {name: 'bye'}};
  const progress = {value: 0} as SharedValue<number>;
  renderInApp(<TwoFactionHeader matchId="m" progress={progress} />, {
    state: createState({state: 'FINISHED', teams}),
  });
  expect(screen.getByRole('button', {name: 'Owls'})).toBeEnabled();
  expect(screen.getByRole('button', {name: 'bye'})).toBeDisabled();
});

test('announces each new state of a match, but not the first one when the match room opens', async () => {
  const say = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions).mockClear();
  const header = <TwoFactionHeader matchId="m" progress={{value: 0} as SharedValue<number>} />;
  // The match opens as `PAUSED`, which must stay silent. `On hold` is therefore expected just
  // once, when the match returns to that state later.
  const {store} = renderInApp(header, {state: createState({state: 'PAUSED', teams: {}})});
  for (const change of [
    {state: 'ONGOING'},
    {state: 'MANUAL_RESULT'},
    {state: 'PAUSED'},
    {state: 'ABORTED'},
    {state: 'FINISHED', status: 'CANCELLED'},
  ]) {
    // In the last change, the state is `FINISHED`, but the status `CANCELLED` must be announced
    // instead.
    const payload = {entity: {id: 'm', ...change}};
    await act(async () => store.dispatch({type: matchStateUpdated.dataActionType, payload}));
  }
  expect(say.mock.calls.map(([text]) => text)).toEqual([
    'Ongoing',
    'Manual result',
    'On hold',
    'Aborted',
    'Cancelled',
  ]);
});
