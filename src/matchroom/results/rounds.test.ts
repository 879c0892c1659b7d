/*
 * Tests the score functions with rounds written as short texts, which a helper enters one score at
 * a time, as a captain would.
 */
import type {TypedRounds} from './rounds';
import {findWinner, removeEmptyRounds, setRoundScore} from './rounds';

/** In "13:7 :4", the second round contains only the second faction's score. */
const typed = (text: string): TypedRounds =>
  text.split(' ').reduce<TypedRounds>((rounds, scores, round) => {
    // An empty side is entered as well, so ":" becomes a round without scores, and later rounds
    // keep their index.
    const [first = '', second = ''] = scores.split(':');
    return setRoundScore(
      setRoundScore(rounds, round, 'faction1', first),
      round,
      'faction2',
      second,
    );
  }, []);

// In "13:1 : 13:2", the empty round counts for nobody, so faction1 has the two wins it needs.
// "13:1 1:13" is level at one win each.
test.each([
  ['16:10', 1, 'faction1'],
  ['0:1', 1, 'faction2'],
  ['16:', 1, undefined],
  ['7:7', 1, undefined],
  ['13:1', 2, undefined],
  ['13:1 1:13', 2, undefined],
  ['13:1 7:7', 2, undefined],
  ['13:1 : 13:2', 2, 'faction1'],
  ['1:13 13:1 2:13', 2, 'faction2'],
  ['١٣:۷', 1, 'faction1'],
  ['16:10', undefined, undefined],
])('for the scores %s and %s wins needed, the winner is %s', (text, toWin, winner) => {
  expect(findWinner(typed(text), toWin)).toBe(winner);
});

// `toBe` requires the very same array, not just equal scores.
test.each(['-', '1,5', '1e3', ' 1', '٣x'])('ignores "%s" as a score', text => {
  const rounds = typed('13:1');
  expect(setRoundScore(rounds, 0, 'faction2', text)).toBe(rounds);
});

test('keeps the positions of rounds while a score is corrected, and finally omits empty rounds', () => {
  expect(setRoundScore(typed('13:1 4:13 13:2'), 1, 'faction1', '')).toEqual(typed('13:1 :13 13:2'));
  expect(removeEmptyRounds(typed('13:1 : 13:2'))).toEqual(typed('13:1 13:2'));
  expect(removeEmptyRounds(setRoundScore([], 2, 'faction1', '0'))).toEqual(typed('0:'));
});
