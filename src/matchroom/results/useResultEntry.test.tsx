/*
 * Runs the hook in a component that renders nothing, and drives it through the functions it
 * returns and through match events dispatched to the store. The results are read from the saved
 * draft, the recorded actions or the hook's latest return value. Where a test changes what the
 * buttons do, it has to advance fake timers before the next press counts.
 */
import {act, screen} from '@testing-library/react-native';
import {AccessibilityInfo} from 'react-native';
import {type RootState, rootReducer} from '#/app/rootReducer';
import {selectDraft} from '#/core/memory/drafts';
import zelvanApi from '#/core/rest/zelvanApi';
import {matchUpdated} from '#/matchmaking/data/match/events';
import {agreeMatchResult} from '#/matchmaking/data/match/requests';
import {createTicket} from '#/matchmaking/data/tickets/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {useResultEntry} from './useResultEntry';

// Answers the confirmation dialog with yes, so that a dispute goes straight on to its requests.
jest.mock('#/platform/nativeAlert', () => ({showNativeConfirm: async () => true}));

/**
 * Replaced on every render. Read it again after each `act`, because an older object still holds
 * the previous scores.
 */
let entry!: ReturnType<typeof useResultEntry>;
function Screen() {
  entry = useResultEntry('m1');
  return null;
}

test('saves the entered scores if a notification closes the screen', () => {
  const {store} = renderInApp(<Screen />);
  // The store has no match here. The hook treats an unknown state like one that awaits a result,
  // so the form stays open and the screen is closed by hand.
  act(() => entry.setScore(0, 'faction1', '13'));
  screen.unmount();
  expect(selectDraft(store.getState(), 'results m1')).toEqual([{faction1: {score: 13}}]);
});

test('saves submitted scores and their corrections, because the captain can go back', () => {
  // The request stays pending, so the submission remains the last request and each correction is
  // saved at once.
  zelvanApi.setAdapter(() => new Promise(() => {}));
  const {store} = renderInApp(<Screen />);
  act(() => entry.setScore(0, 'faction1', '13'));
  act(() => entry.submit());
  expect(selectDraft(store.getState(), 'results m1')).toEqual([{faction1: {score: 13}}]);
  act(() => entry.setScore(0, 'faction1', '8'));
  expect(selectDraft(store.getState(), 'results m1')).toEqual([{faction1: {score: 8}}]);
});

// The draft starts with 7 and the captain types 13. A pause or the captain's own proposal ends the
// form and saves 13. In a match that is being configured again, the typed score is obsolete, so
// the draft keeps 7.
test.each([
  ['saves', 'paused', {state: 'PAUSED'}, 13],
  ['saves', 'up for review', {manualResult: {agrees: ['faction1'], results: []}}, 13],
  ['doesn’t save', 'played again', {state: 'CONFIGURING'}, 7],
])('%s the latest scores if the match is %s', async (_, __, changes, score) => {
  const faction1 = {id: 'us', roster: [{id: 'me'}]};
  const match = {id: 'm1', version: 1, state: 'MANUAL_RESULT', teams: {faction1}};
  const {store} = renderInApp(<Screen />, {
    state: {
      session: {guid: 'me'},
      matches: {entities: {m1: match}},
      drafts: {kept: {'results m1': [{faction1: {score: 7}}]}, open: {}, sent: {}},
    } as unknown as Partial<RootState>,
  });
  const leave = jest.spyOn(console, 'error').mockImplementation();
  // Typing alone doesn't save yet, because nothing has been submitted and the match still awaits a
  // result.
  act(() => entry.setScore(0, 'faction1', '13'));
  const entity = {...match, ...changes, version: 2};
  await act(async () => store.dispatch({type: matchUpdated.dataActionType, payload: {entity}}));
  // Closing the screen logs this error, because the test has no screen to return to.
  expect(leave).toHaveBeenCalledWith(expect.stringContaining('TabBar'));
  leave.mockRestore();
  expect(selectDraft(store.getState(), 'results m1')).toEqual([{faction1: {score}}]);
});

test.each([
  ['open', 0],
  ['closed', 1],
] as const)('if the match’s ticket is %s, a dispute creates %s more', async (status, calls) => {
  const match = {matchGuid: 'm1'};
  // The real reducers build the state from a request and its response. These two actions never
  // pass through the rendered store, so they don't add to the count below.
  const called = createTicket.success('call', {guid: 't1', status, match: {guid: 'm1'}}, match);
  const {actions} = renderInApp(<Screen />, {
    state: rootReducer(rootReducer(undefined, createTicket.request('call', match)), called),
  });
  await act(() => entry.dispute());
  const count = (type: string) => actions.filter(action => action.type === type).length;
  expect(count(createTicket.request.type)).toBe(calls);
});

test('ignores a press on "Submit Results" when an opponent’s result has just arrived', async () => {
  // A faked `queueMicrotask` would wait for the test to advance the clock, so it stays real for
  // the awaited `act` calls.
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
  const us = {id: 'us', roster: [{id: 'me'}]};
  const them = {id: 'them', roster: [{id: 'you'}]};
  const round = (one: number, other: number) => [
    {factions: {faction1: {score: one}, faction2: {score: other}}},
  ];
  const match = {
    id: 'm1',
    version: 1,
    state: 'MANUAL_RESULT',
    matchCustom: {overview: {round: {to_win: 1, to_play: 1}}},
    teams: {faction1: us, faction2: them},
  };
  // The draft of 13:2 already wins the one round needed, so the form can be submitted without
  // typing.
  const {store, actions} = renderInApp(<Screen />, {
    state: {
      session: {guid: 'me'},
      matches: {entities: {m1: match}},
      drafts: {
        kept: {'results m1': round(13, 2).map(({factions}) => factions)},
        open: {},
        sent: {},
      },
    } as unknown as Partial<RootState>,
  });
  const count = () => actions.filter(({type}) => type === agreeMatchResult.request.type).length;
  expect(entry).toMatchObject({isReview: false, canSubmit: true});
  // The opponent's 2:13 turns the form into a review, which starts the delay during which presses
  // are ignored.
  const manualResult = {agrees: ['faction2'], results: round(2, 13)};
  const entity = {...match, manualResult, version: 2};
  await act(async () => store.dispatch({type: matchUpdated.dataActionType, payload: {entity}}));
  expect(entry).toMatchObject({isReview: true, canSubmit: false});
  // This press began before the button changed its function.
  act(() => entry.confirm());
  expect(count()).toBe(0);
  act(() => jest.advanceTimersByTime(700));
  expect(entry.canSubmit).toBe(true);
  // The same call now goes through, so the earlier one was dropped because of its timing.
  await act(async () => entry.confirm());
  expect(count()).toBe(1);
  jest.useRealTimers();
});

test('shows the error of a request only until the next result or dispute', async () => {
  jest.useFakeTimers({doNotFake: ['queueMicrotask']});
  zelvanApi.setAdapter(() => Promise.reject(new Error('A result is up for review already')));
  const {store} = renderInApp(<Screen />);
  // One result makes a proposal even without scores, because the hook looks at the number of
  // rounds. Without results, the form is for entering scores.
  const update = (version: number, ...results: object[]) => {
    const entity = {id: 'm1', version, state: 'MANUAL_RESULT', manualResult: {results}};
    return act(async () => store.dispatch({type: matchUpdated.dataActionType, payload: {entity}}));
  };
  // The match's first arrival doesn't count as a change of the form, so the submission below works
  // without waiting.
  await update(1);
  await act(async () => entry.submit());
  expect(entry.hasFailed).toBe(true);
  await update(2, {factions: {}});
  expect(entry).toMatchObject({isReview: true, hasFailed: false});
  // The captain disputes the opponent's result on another device.
  await update(3);
  expect(entry).toMatchObject({isReview: false, hasFailed: false});
  // The form has just changed back, and `submit` would ignore a press until the delay is over.
  act(() => jest.advanceTimersByTime(700));
  await act(async () => entry.submit());
  expect(entry.hasFailed).toBe(true);

  await update(4, {factions: {}});
  act(() => jest.advanceTimersByTime(700));
  await act(async () => entry.confirm());
  expect(entry.hasFailed).toBe(true);
  // The rejected confirmation must be forgotten here. Otherwise, its error would reappear with the
  // next proposal, although nobody has responded to that one yet.
  await update(5);
  await update(6, {factions: {}});
  expect(entry).toMatchObject({isReview: true, hasFailed: false});
  jest.useRealTimers();
});

test('announces a result that the opponent submits while the form is open', async () => {
  // Calls from earlier tests are cleared, because the mock is shared within this file.
  const say = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions).mockClear();
  const match = {id: 'm1', state: 'MANUAL_RESULT', teams: {faction2: {id: 'b', name: 'Bees'}}};
  const {store} = renderInApp(<Screen />);
  const proposed = {agrees: ['faction2'], results: [{factions: {}}]};
  const rejected = {agrees: [], results: []};
  // The index from `entries()` gives the updates the rising versions 1, 2 and 3.
  for (const [version, manualResult] of [proposed, rejected, proposed].entries()) {
    const entity = {...match, version: version + 1, manualResult};
    await act(async () => store.dispatch({type: matchUpdated.dataActionType, payload: {entity}}));
  }
  // The first result was there when the form opened.
  expect(say.mock.calls.map(([text]) => text)).toEqual(['Bees has submitted match results']);
});
