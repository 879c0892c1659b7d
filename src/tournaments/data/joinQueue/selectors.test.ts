/*
 * Checks who is to blame when a proposed team fails, for each kind of reply the user can have
 * given.
 */
import {isResponsibleForFailure} from './selectors';

// In the replies, `true` means accepted, `false` declined and `null` not answered yet. A single
// `false` clears everyone who hadn't replied.
test.each<[string, Record<string, boolean | null> | null, boolean]>([
  ['accepted before another player declined', {me: true, you: false}, false],
  ['accepted while another player didn’t reply', {me: true, you: null}, false],
  ['could still reply when another player declined', {me: null, you: false}, false],
  ['didn’t reply in time', {me: null, you: true}, true],
  ['is missing from the replies', {you: true}, true],
  ['declined', {me: false, you: false}, true],
  ['has no information about replies', null, false],
])('a player who %s (%j) is responsible for a failed team: %s', (_, usersResponse, isOwnFault) => {
  expect(isResponsibleForFailure({championshipId: 'c', usersResponse}, 'me')).toBe(isOwnFault);
});
