/*
 * Plays one captains' match through on fake time, with scripted players filling every place but
 * the demo player's.
 */
import {World} from './world';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the sandbox’s players take their turns until a captain’s match is over', () => {
  const world = new World();
  const {matches, queues, demoPlayer} = world;
  const id = matches.create(queues.captains, [demoPlayer]);
  const waitFor = (state: string) => {
    // Small steps keep a state from being skipped. From READY, connecting and playing take 300 s
    // each by default, which uses up all 600.
    for (let s = 0; s < 600 && matches.get(id).state !== state; s++) jest.advanceTimersByTime(1000);
    expect(matches.get(id).state).toBe(state);
  };
  // Without this, the check-in would time out and cancel the match.
  matches.accept(id, demoPlayer.id);
  for (const state of ['CAPTAIN_PICK', 'VOTING', 'READY', 'MANUAL_RESULT']) waitFor(state);
  expect(matches.factionsOf(id)?.map(({playerIds}) => playerIds.length)).toEqual([3, 3]);

  const lost = {faction1: {score: 2}, faction2: {score: 13}};
  expect(() => matches.proposeResult(id, demoPlayer.id, [lost])).toThrow('decide no match');
  matches.proposeResult(id, demoPlayer.id, [lost, lost]);
  // Proposing already counts as the proposer's agreement, so the other captain must answer.
  expect(() => matches.reviewResult(id, demoPlayer.id, true)).toThrow('No result waits');
  jest.advanceTimersByTime(matches.pace.report);
  expect(matches.get(id)).toMatchObject({state: 'FINISHED', summaryResults: {winner: 'faction2'}});
});
