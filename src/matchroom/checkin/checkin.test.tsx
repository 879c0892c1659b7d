/*
 * Renders the check-in screen for the match `m` from a prepared store and checks what the player
 * sees and what a screen reader announces. `counts` builds the check-in data, `show` puts it into
 * the store, and the tests then read the screen or the mocked announcements. No response ever
 * arrives, so the prepared state alone decides the result.
 */
import {act, screen} from '@testing-library/react-native';
import {AccessibilityInfo} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import type {Match} from '#/matchmaking/data/match/types';
import {renderInApp} from '../../../tests/renderInApp';
import {MatchCheckin} from './MatchCheckinScreen';

// These promises never settle, so neither a response nor an error can change the prepared state
// during a test.
zelvanApi.setAdapter(() => new Promise(() => {}));

const show = (match?: Partial<Match>) =>
  renderInApp(<MatchCheckin route={{params: {matchId: 'm'}}} />, {
    state: {
      session: {guid: 'me'},
      time: {entity: {serverTimeOffset: 0}},
      matches: {
        entities: match ? {m: {id: 'm', state: 'CHECK_IN', ...match}} : {},
      },
    } as unknown as Partial<RootState>,
  });

/**
 * The table below calls this while the tests are being collected, so the 90 seconds already run
 * before its first case is rendered.
 */
const counts = (totalCheckedIn: number, totalPlayers: number, checkedIn = true) => ({
  checkIn: {
    endTime: new Date(Date.now() + 90_000).toISOString(),
    totalCheckedIn,
    totalPlayers,
    checkedIn,
  },
});

const waiting = (counted: string) => `Waiting for players to accept (${counted})`;

// The last column tells whether a countdown is expected. In the last case, 9 of 10 have accepted,
// yet the state `VOTING` alone leads to "Go to matchroom".
test.each<[string, Partial<Match> | undefined, string, boolean]>([
  ['a match that is not loaded yet', undefined, 'Accept', false],
  ['counts that are still zero', counts(0, 0), 'Accept', true],
  ['a player who still has to accept', counts(3, 10, false), 'Accept', true],
  ['an acceptance that isn’t counted yet', counts(0, 10), 'Accept', true],
  ['a player who waits for others', counts(3, 10), waiting('3/10'), true],
  ['a match that everyone has accepted', counts(10, 10), 'Go to matchroom', false],
  ['an invalid end time', {checkIn: {endTime: 'soon'}}, 'Accept', false],
  [
    'a name that isn’t a string',
    {matchCustom: {overview: {name: {en: 'Cup'}}}} as never,
    'Accept',
    false,
  ],
  ['counts that aren’t numbers', counts({} as never, [{}] as never), 'Accept', true],
  ['counts that are far too large', counts(1e12, 1e12), 'Accept', true],
  ['an end time that isn’t a string', {checkIn: {endTime: {}}} as never, 'Accept', false],
  ['a match that has started', {state: 'VOTING', ...counts(9, 10)}, 'Go to matchroom', false],
])('handles %s', (_, match, action, isCounting) => {
  show(match);
  // The roster has its text only as an accessibility label, hence the second query, which throws
  // if that finds nothing either.
  expect(screen.queryByText(action) ?? screen.getByLabelText(action)).toBeOnTheScreen();
  expect(screen.queryAllByText(/^\d+$/)).toHaveLength(isCounting ? 1 : 0);
  // If `NaN` were rendered outside of a `Text`, the app would crash on phones. Leave out the IDs of
  // screens, because they consist of random letters.
  const output = JSON.stringify(screen.toJSON(), (key, value) => key !== 'screenId' && value);
  expect(output).not.toContain('NaN');
});

test('announces a found match immediately, and the next step once all players have accepted', async () => {
  const say = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions).mockClear();
  show(counts(9, 10));
  await act(async () => {});
  expect(say.mock.calls).toEqual([['Match ready', {priority: 'high'}]]);
  show(counts(10, 10));
  await act(async () => {});
  // The mock still holds the calls of the first render, so only the latest one is compared.
  expect(say.mock.calls.at(-1)).toEqual(['Go to matchroom', {queue: true}]);
});

test('fits the remaining time on one line even with large text', () => {
  // `ring` repeats `INDICATOR_SIZE` of `CheckinPage`, so change both together. With a multiplier
  // of 1.15, the text is 148.35 wide and fits; with 1.2 it would be 154.8 and fail.
  const [ring, widthOfMinutes] = [154, 129];
  show(counts(3, 10, false));
  const {maxFontSizeMultiplier} = screen.getByText(/^\d+$/).props;
  expect(widthOfMinutes * maxFontSizeMultiplier).toBeLessThan(ring);
});
