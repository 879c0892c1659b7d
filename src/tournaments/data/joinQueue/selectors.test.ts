import {isResponsibleForFailure} from './selectors';

test.each<[string, Record<string, boolean | null> | null, boolean]>([
  ['accepted, and another declined', {me: true, you: false}, false],
  ['accepted, and another let the time run out', {me: true, you: null}, false],
  ['had time left when another declined', {me: null, you: false}, false],
  ['let the time run out', {me: null, you: true}, true],
  ['isn’t named, since only answers are', {you: true}, true],
  ['counts as declining', {me: false, you: false}, true],
  ['hears of no answers', null, false],
])('whose fault it is that a team came to nothing: who %s', (_, usersResponse, isOwnFault) => {
  expect(isResponsibleForFailure({championshipId: 'c', usersResponse}, 'me')).toBe(isOwnFault);
});
