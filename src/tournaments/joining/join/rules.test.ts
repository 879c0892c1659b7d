/*
 * Pins down which statuses allow joining and where the two countdown formats drop units or give no
 * text.
 */
import {formatJoinCountdown, formatWaveCountdown, isOpenForJoining} from './rules';

test('allows joining only during the sign-ups and the check-in', () => {
  const statuses = ['created', 'join', 'checkin', 'started', 'constructor', undefined];
  expect(statuses.filter(isOpenForJoining)).toEqual(['join', 'checkin']);
});

// Each row holds the time left, the wave text and the join text. The join text ends between
// 10:59:00 and 11:00:00, because `hours > 10` is the limit.
test.each<[[number, number, number, number], string, string | undefined]>([
  [[2, 0, 5, 9], '02D 00H 05M 09S', undefined],
  [[0, 11, 0, 0], '11H 00M 00S', undefined],
  [[0, 10, 59, 0], '10H 59M 00S', '10h 59m 00s'],
  [[0, 0, 59, 59], '59M 59S', '59m 59s'],
  [[0, -1, -5, 0], '00M 00S', undefined],
])('formats the remaining time %j', (left, wave, closing) => {
  expect([formatWaveCountdown(...left), formatJoinCountdown(...left)]).toEqual([wave, closing]);
});
