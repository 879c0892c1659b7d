/*
 * Checks the range of pauses that choosePause gives in each situation, by laying a few changed
 * fields over one shared base and calling it at both ends of luck.
 */
import {choosePause, type Situation} from './pace';

const NEVER = Number.POSITIVE_INFINITY;
const deaf: Situation = {
  isWaiting: false,
  isPlaying: false,
  isInFront: true,
  isOnline: true,
  isHearing: false,
  failures: 0,
};

test.each<[string, Partial<Situation>, number, number]>([
  ['nothing goes on', {isHearing: true}, NEVER, NEVER],
  ['a match may begin that no push would tell', {}, 30, 60],
  ['nothing goes on, in the background', {isInFront: false}, NEVER, NEVER],
  ['pushes arrive', {isWaiting: true, isHearing: true}, NEVER, NEVER],
  ['there is no network', {isWaiting: true, isOnline: false, failures: 2}, NEVER, NEVER],
  ['in a queue', {isWaiting: true}, 4.5, 5.5],
  ['in a queue, in the background', {isWaiting: true, isInFront: false}, 30, 60],
  ['in a live match', {isPlaying: true}, 30, 60],
  ['one list was lost', {isHearing: true, failures: 1}, 0.9, 1.1],
  ['the platform is down, in a queue', {isWaiting: true, failures: 20}, 9, 11],
  ['the platform is down', {failures: 20}, 30, 60],
  ['a failure in the background', {isInFront: false, failures: 1}, 30, 60],
])('the pause when %s', (_, situation, shortest, longest) => {
  // Rounding to whole milliseconds drops floating-point noise that toEqual would reject, and
  // Infinity passes through unchanged.
  const seconds = (luck: number) => Math.round(choosePause({...deaf, ...situation}, luck)) / 1000;
  expect([seconds(0), seconds(1)]).toEqual([shortest, longest]);
});
