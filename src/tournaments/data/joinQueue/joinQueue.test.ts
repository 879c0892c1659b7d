/*
 * Tests how the app follows a player through a join queue: joining, a proposed team, its outcome
 * and the resulting toast. Some tests run hand-made actions through the root reducer to check
 * every order in which events and responses can arrive. The others drive the sandbox's queue
 * directly, delay or suppress requests and events, and wait until the store reaches a state. The
 * sandbox's tournaments are shared, so tests that leave a player queued or in a team undo this at
 * the end.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {NotFoundError} from '#/core/rest/errors';
import {
  app,
  dispatch,
  findTournament,
  getOwnSubscription,
  joinSolo,
  state,
  testApp,
  userId,
  waitForEvents,
  waitForQueueRequests,
} from '../testing/tournamentApp';
import type {JoinQueueEntry} from './types';

/**
 * One hour in milliseconds (60 × 60 × 1000), so anything scheduled with this delay doesn't happen
 * during a test.
 */
const NEVER = 3_600_000;

const getToastMessage = () => state().toasts.entity.config?.sharedMessage;

/**
 * Withholds the outcome event of a proposal, and returns a function that sends it. If
 * `replacementEvent` is given, an event of that name is sent immediately.
 */
function delayOutcomeEvent(replacementEvent?: string): () => void {
  const {world} = testApp.sandbox;
  // Bind the original before it is replaced by the spy. Otherwise, the forwarded calls below would
  // end up in the mock again.
  const emit = world.emitToPlayer.bind(world);
  // Does nothing until an outcome has been withheld, so the returned function can be called at any
  // time.
  let emitOutcome = () => {};
  const emitSpy = jest.spyOn(world, 'emitToPlayer').mockImplementation((id, event, message) => {
    const isOutcome = id === userId && event === 'championshipQueueMatchReplied';
    if (!isOutcome) return emit(id, event, message);
    // Only the latest outcome is kept. Another one would replace it.
    emitOutcome = () => emit(id, event, message);
    if (replacementEvent) emit(id, replacementEvent, message);
  });
  return () => {
    // From here on, outcomes of later proposals are sent normally again.
    emitSpy.mockRestore();
    emitOutcome();
  };
}

/**
 * The list covers all championships, so this only resolves if the player waits in no queue at all.
 */
const waitUntilQueueLeft = () =>
  testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length === 0);

/** Joins a queue in which players have `answerMs` to reply to a proposed team. */
async function joinQueue(answerMs: number) {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  // With this wave delay, teams are proposed only when a test calls `proposeTeams`.
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: answerMs});
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  await waitForQueueRequests();
  // Counted after the join has settled, so that `getNewActions` skips the actions of the join and
  // of earlier tests.
  const previousActionCount = testApp.actions.length;
  /** Returns the actions of this type since the player has joined. */
  const getNewActions = (type: string) =>
    testApp.actions.slice(previousActionCount).filter(action => action.type === type);
  return {championshipId, queue, getNewActions};
}

test('late events and responses don’t restore an ended proposal or replace the next', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const by = {championshipId: 'c'};
  // Builds the action of a socket event. The slices listen for its `dataActionType`.
  const push = ({dataActionType: type}: {dataActionType: string}, entity: object) => ({
    type,
    payload: {entity: {...by, ...entity}},
  });
  const proposed = push(app.championshipJoinQueueMatchProposal, {id: 'q'});
  const answered = (id: string) => push(app.championshipJoinQueueMatchMemberReplied, {id});
  // By default, the outcome has no ID, so the reducer has to take it from the stored proposal.
  const outcome = (named = {}) => push(app.championshipJoinQueueMatchReplied, named);
  const {request, success} = app.getChampionshipJoinQueueMatch;
  const args = {...by, queueMatchId: 'q'};
  // All of these are about proposal `q`, which has already ended when they arrive.
  const lateActions = [answered('q'), proposed, success('read', {...by, id: 'q'}, args)];
  // The request comes first, so that any later change makes its response outdated. The actions are
  // only reduced, not dispatched, so the store keeps its state.
  const getProposalIdAfter = (...actions: UnknownAction[]) =>
    [request('read', args), ...actions].reduce<RootState>(rootReducer, state())
      .championshipJoinQueueMatches.entities.c?.id;
  // A proposal can end by an outcome without an ID, by one with an ID, by an outcome that
  // overtakes the proposal, or locally before the outcome arrives. In the last case, the outcome
  // finds no stored proposal, and `q` must remain marked as ended.
  for (const endActions of [
    [proposed, outcome()],
    [proposed, outcome({id: 'q'})],
    [outcome({id: 'q'})],
    [proposed, app.proposalEnded(by), outcome()],
  ]) {
    expect(getProposalIdAfter(...endActions, ...lateActions)).toBeUndefined();
    // The late actions for `q` must not replace `next` either, although they arrive after it.
    expect(getProposalIdAfter(...endActions, answered('next'), ...lateActions)).toBe('next');
  }
  // A late outcome without an ID seems to end the next proposal, until a request shows that this
  // proposal still exists.
  const readAgain = [request('read', args), success('read', {...by, id: 'q'}, args)];
  // The outcome is meant for `last`, but `q` is stored by then, so `q` is marked as ended and
  // removed. The second request starts after that, so its response isn't outdated: it clears the
  // mark and stores `q` again. The final reply is then merged instead of ignored.
  expect(
    getProposalIdAfter(answered('last'), proposed, outcome(), ...readAgain, answered('q')),
  ).toBe('q');
});

test('stops watching a join queue after the player leaves, and shows no toast', async () => {
  const {id: championshipId, queue, entries} = findTournament('Lone Wolves');
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  // Leaving before the queue is in this list would make `waitUntilQueueLeft` resolve at once,
  // without testing anything.
  await testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length);
  const queueEntryId = state().championshipJoinQueueEntries.entities[championshipId]?.id ?? '';
  await dispatch(app.leaveChampionshipJoinQueue({championshipId, queueEntryId}));
  await waitUntilQueueLeft();
  expect([getToastMessage(), state().championshipJoinQueueEntries.entities]).toEqual([
    undefined,
    {},
  ]);

  // Players also leave the queue when they join a team by invite.
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  const [team] = entries.allEntries;
  if (!team) throw new Error('The tournament has no participants');
  entries.addPlayer(team, testApp.sandbox.world.demoPlayer);
  expect(queue?.getEntry(userId)).toBeUndefined();
  // Restores the team for the following tests.
  entries.removePlayer(team, testApp.sandbox.world.demoPlayer, userId);
});

test('keeps a queue entry and a proposal that arrive before the response to the join', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: NEVER});
  const {request, success} = app.joinChampionshipQueue;
  const args = {championshipId, userIds: [userId]};
  const read = app.getChampionshipJoinQueueEntry;
  const previousActionCount = testApp.actions.length;
  // Returns a predicate, so that it can be passed to `waitForState` or called directly.
  const isDone =
    ({type}: {type: string}) =>
    () =>
      testApp.actions.slice(previousActionCount).some(action => action.type === type);

  // Only the request action is dispatched, without sending anything. The test joins through the
  // sandbox and decides itself when the response arrives.
  testApp.store.dispatch(request('join', args));
  // Suppress the event for the join, so that the proposal is the first event from this queue.
  jest.spyOn(testApp.sandbox.world, 'emitToPlayer').mockReturnValueOnce(undefined);
  queue?.join(userId);
  // A copy from before the proposal, like a join response that was created before a team was
  // found.
  const place = {...queue?.getEntry(userId)} as JoinQueueEntry;
  // Keeps the request for the entry in flight while the response to the join is dispatched.
  testApp.sandbox.control.addFault({path: '/championships', delay: 500});
  queue?.proposeTeams();
  await testApp.waitForState(isDone(read.request));
  testApp.store.dispatch(success('join', place, args));
  await testApp.waitForState(isDone(read.success));
  await waitForEvents();
  // The older entry from the join response must not be mistaken for the end of the proposal.
  expect(isDone(app.proposalEnded)()).toBe(false);
  // The path is an array, because Jest would split a string at its dots.
  expect(state().championshipJoinQueueMatches.entities).toHaveProperty([championshipId]);
  queue?.leave(userId);
  await waitUntilQueueLeft();

  // The response with the queue entry may also arrive before the response to the join, or may have
  // been created before the join.
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const byUser = {championshipId, userId};
  const [joining, joined] = [request('join', args), success('join', place, args)];
  const reading = read.request('read', byUser);
  // The same entry as `place`, but fetched after a team was proposed.
  const proposed = read.success('read', {...place, queueMatchId: 'q'}, byUser);
  const none = read.failure('read', new NotFoundError(), byUser);
  const getEntryAfter = (...actions: UnknownAction[]) =>
    actions.reduce<RootState>(rootReducer, state()).championshipJoinQueueEntries.entities[
      championshipId
    ];
  // Both versions have the same entry ID, so the response to the join must not overwrite the
  // fetched one and lose `queueMatchId`.
  expect(getEntryAfter(joining, reading, proposed, joined)).toMatchObject({queueMatchId: 'q'});
  expect(getEntryAfter(joining, reading, joined, proposed)).toMatchObject({queueMatchId: 'q'});
  // The join finished while the read was in flight, so "not found" is outdated and the entry
  // stays. The next line checks the same for a read that started before the join.
  expect(getEntryAfter(joining, reading, joined, none)).toEqual(place);
  expect(getEntryAfter(reading, joining, joined, none)).toEqual(place);
  // This read started after the join had finished, so "not found" is current and removes the
  // entry.
  expect(getEntryAfter(joining, joined, reading, none)).toBeUndefined();
  const nameless = {championshipId} as JoinQueueEntry;
  expect(getEntryAfter(joining, success('join', nameless, args))).toEqual(nameless);
  // Without an entry ID, the join is tracked by the championship's ID, which must protect the
  // entry just as well.
  expect(getEntryAfter(joining, reading, success('join', nameless, args), none)).toEqual(nameless);
});

test('a missed deadline removes the player from the queue, but a failed request doesn’t', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  const entry = () => state().championshipJoinQueueEntries.entities[championshipId];
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: 300});
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  await waitForEvents();
  await waitForQueueRequests();
  // Only "not found" proves that the player isn't queued. Any other error, such as 403, must leave
  // the entry in place.
  testApp.sandbox.control.addFault({path: '/championships', status: 403});
  await dispatch(app.getChampionshipJoinQueueEntry({championshipId, userId}));
  expect(entry()).toBeDefined();

  // If a request hangs, it is sent again after a few seconds, and the first response counts.
  testApp.sandbox.control.addFault({method: 'PUT', path: '/championships', delay: 20_000});
  const requestedAt = Date.now();
  await dispatch(app.acceptChampionshipJoinQueueMatch({championshipId, queueMatchId: 'any'}));
  // The first attempt takes 20 seconds, so a result within 10 can only come from the repeated
  // request.
  expect(Date.now() - requestedAt).toBeLessThan(10_000);

  queue?.proposeTeams();
  // Wait for both conditions, because the toast and the removal from the list are separate
  // updates.
  await testApp.waitForState(
    ({awaitedJoinQueues}) => getToastMessage() && awaitedJoinQueues.entity.length === 0,
  );
  expect([getToastMessage(), entry(), state().championshipJoinQueueMatches.entities]).toEqual([
    'youDidNotAcceptInTime',
    undefined,
    {},
  ]);
});

test.each(['leaves the queue', 'is removed from the queue'])(
  'a player who %s before the deadline isn’t blamed for missing it',
  async how => {
    // The deadline is far away, so the proposal can't end because of it.
    const {championshipId, queue, getNewActions} = await joinQueue(30_000);
    queue?.proposeTeams();
    await testApp.waitForState(() => state().championshipJoinQueueMatches.entities[championshipId]);
    const queueEntryId = state().championshipJoinQueueEntries.entities[championshipId]?.id ?? '';
    // The first case leaves through the app's own request. In the second, the sandbox removes the
    // player without any action by the app.
    if (how === 'leaves the queue')
      await dispatch(app.leaveChampionshipJoinQueue({championshipId, queueEntryId}));
    else queue?.leave(userId);
    await waitUntilQueueLeft();
    // `toMatchObject` also compares the length of arrays, so this checks that there is exactly one
    // toast.
    expect(getNewActions(app.openToast.type)).toMatchObject([
      {payload: {sharedMessage: 'playerDidNotAccept'}},
    ]);
  },
);

test.each([
  ['misses the deadline', 'after the toast'],
  ['misses the deadline', 'while the subscription is fetched'],
  ['gets a team', 'after the toast'],
  ['gets a team', 'while the subscription is fetched'],
])('notifies a player who %s only once if the events arrive %s', async (how, when) => {
  const isJoined = how === 'gets a team';
  const {control, world} = testApp.sandbox;
  // Nobody replies in the 300 ms case, so the deadline passes. A player who gets a team must not
  // run into a deadline, so it is an hour away.
  const {championshipId, queue, getNewActions} = await joinQueue(isJoined ? NEVER : 300);

  // The player first hears only that they have left the queue, which doesn't tell whether they got
  // a team.
  const emitOutcome = delayOutcomeEvent('championshipQueueLeft');
  const path = `/championships/v1/championship/${championshipId}/subscription/user`;
  // The delay leaves time to send the events while the subscription is being fetched.
  control.addFault({path, status: isJoined ? undefined : 404, delay: 500});
  queue?.proposeTeams();
  const proposals = () => state().championshipJoinQueueMatches.entities;
  await testApp.waitForState(() => proposals()[championshipId]);
  const entity = proposals()[championshipId];
  if (isJoined) {
    // The team is complete once the others and the player have accepted.
    queue?.answerForOthers(userId, true);
    queue?.accept(entity?.id ?? '', userId);
  }
  // The action that shows that the moment for the withheld events has come.
  const sign =
    when === 'after the toast' ? app.openToast : app.getChampionshipSubscriptionsByUser.request;
  await testApp.waitForState(() => getNewActions(sign.type).length);
  const pushAnswer = () =>
    world.emitToPlayer(userId, 'championshipQueueMatchUserReplied', {entity});
  // The same reply is sent before and after the outcome. Neither may bring the proposal back and
  // cause a second toast.
  pushAnswer();
  emitOutcome();
  pushAnswer();
  await waitForEvents();
  await waitUntilQueueLeft();
  // Only a player who gets a team has a subscription to wait for.
  await testApp.waitForState(() => !isJoined || getOwnSubscription(championshipId));
  expect(getNewActions(app.openToast.type)).toMatchObject([
    {payload: {sharedMessage: isJoined ? 'joined' : 'youDidNotAcceptInTime'}},
  ]);
  // Removes the team, so that the player can join this queue again in the next test.
  const {id: teamId} = getOwnSubscription(championshipId)?.team ?? {};
  if (teamId) await dispatch(app.removeSubscription({championshipId, teamId}));
});

test.each([
  ['misses the deadline', 'youDidNotAcceptInTime'],
  ['stays queued because another player declined', 'anotherPlayerDidNotAccept'],
])('notifies a player who %s even if the outcome event is lost', async (how, sharedMessage) => {
  const {queue, getNewActions} = await joinQueue(2000);
  // The returned function is ignored, so the outcome never arrives and the app has to find it out
  // by requests.
  delayOutcomeEvent();
  queue?.proposeTeams();
  // If the player misses the deadline, nobody declines and the proposal runs out after 2 seconds.
  if (how !== 'misses the deadline') queue?.answerForOthers(userId, false);
  await testApp.waitForState(() => getNewActions(app.openToast.type).length, 12_000);
  expect(getNewActions(app.openToast.type)).toMatchObject([{payload: {sharedMessage}}]);
  // The tournament's screen uses the same requests, and must not show these two as loading.
  const backgroundRequest = {meta: {request: {isBackground: true}}};
  expect(getNewActions(app.getChampionshipJoinQueueEntry.request.type)).toMatchObject([
    backgroundRequest,
    backgroundRequest,
  ]);
  queue?.leave(userId);
  await waitUntilQueueLeft();
});

test('notifies a player only once if the next team is proposed during the request', async () => {
  const {championshipId, queue, getNewActions} = await joinQueue(NEVER);
  const emitOutcome = delayOutcomeEvent('championshipQueueLeft');
  const path = `/championships/v1/championship/${championshipId}/subscription/user`;
  // Holds the subscription request for a second, in which both the outcome and the next proposal
  // arrive.
  testApp.sandbox.control.addFault({path, delay: 1000});
  queue?.proposeTeams();
  await testApp.waitForState(() => state().championshipJoinQueueMatches.entities[championshipId]);
  queue?.answerForOthers(userId, false);
  // The player has no team in this tournament, so the request is expected to fail.
  const {request, failure} = app.getChampionshipSubscriptionsByUser;
  await testApp.waitForState(() => getNewActions(request.type).length);
  emitOutcome();
  queue?.proposeTeams();
  await testApp.waitForState(() => getNewActions(failure.type).length);
  await waitForEvents();
  // The single toast is about the first team. The second one is still undecided.
  expect(getNewActions(app.openToast.type)).toMatchObject([
    {payload: {sharedMessage: 'anotherPlayerDidNotAccept'}},
  ]);
  queue?.leave(userId);
  await waitUntilQueueLeft();
});

test('keeps the next proposal if the outcome event of the previous one is lost', async () => {
  const {championshipId, queue, getNewActions} = await joinQueue(NEVER);
  delayOutcomeEvent();
  const path = `/championships/v1/championship/${championshipId}/subscription/user`;
  testApp.sandbox.control.addFault({path, delay: 1500});
  queue?.proposeTeams();
  await testApp.waitForState(() => state().championshipJoinQueueMatches.entities[championshipId]);
  queue?.answerForOthers(userId, false);
  // The next team is proposed while the app still checks what became of the first one.
  queue?.proposeTeams();
  await testApp.waitForState(
    () => getNewActions(app.getChampionshipSubscriptionsByUser.failure.type).length,
  );
  await waitForEvents();
  expect(getNewActions(app.openToast.type)).toMatchObject([
    {payload: {sharedMessage: 'anotherPlayerDidNotAccept'}},
  ]);
  // `proposalEnded` removes whichever proposal is stored for the championship. By now, that is the
  // next one, so the action must not be dispatched.
  expect(getNewActions(app.proposalEnded.type)).toEqual([]);
  queue?.leave(userId);
  await waitUntilQueueLeft();
});

test('notifies a player of a missed deadline even without a realtime connection', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  const {appStateActive} =
    require('#/core/device/appState') as typeof import('#/core/device/appState');
  const {realtime} = testApp.sandbox.control;
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: 2000});
  // No event can arrive during this test, so the app learns about changes only by fetching.
  realtime.dropConnections(NEVER);
  const previousActionCount = testApp.actions.length;
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  queue?.proposeTeams();
  const isAsked = () => state().championshipJoinQueueMatches.entities[championshipId];
  // Each return to the foreground makes the app fetch again. The first round waits until the
  // proposal appears, the second until it is gone.
  for (const isReached of [isAsked, () => !isAsked()]) {
    testApp.store.dispatch(appStateActive());
    await testApp.waitForState(isReached);
  }
  testApp.store.dispatch(appStateActive());
  await testApp.waitForState(() =>
    testApp.actions.slice(previousActionCount).some(({type}) => type === app.openToast.type),
  );
  realtime.dropConnections();
  expect(getToastMessage()).toBe('youDidNotAcceptInTime');
});

test('removes an expired proposal that is only known from a member’s reply', async () => {
  const {id: championshipId} = findTournament('Lone Wolves');
  // No proposal event precedes this reply, so the deadline in 100 ms is known from the reply
  // alone.
  const entity = {id: 'heard late', championshipId, queueMatchTimeOut: Date.now() + 100};
  const {dataActionType: type} = app.championshipJoinQueueMatchMemberReplied;
  testApp.store.dispatch({type, payload: {entity}});
  const proposals = () => state().championshipJoinQueueMatches.entities;
  expect(proposals()).toHaveProperty([championshipId]);
  await testApp.waitForState(() => !proposals()[championshipId]);
});

test('a member’s reply keeps the proposal’s fields that it lacks', () => {
  const ids = {id: 'short', championshipId: 'short'};
  const push = ({dataActionType: type}: {dataActionType: string}, entity: object) =>
    testApp.store.dispatch({type, payload: {entity: {...ids, ...entity}}});
  const queueMatchTimeOut = Date.now() + NEVER;
  push(app.championshipJoinQueueMatchProposal, {queueMatchTimeOut, usersResponse: {a: true}});
  // The null must not erase the stored deadline, and the replies are merged by player: `{a: true}`
  // and `{b: true}` become `{a: true, b: true}`.
  push(app.championshipJoinQueueMatchMemberReplied, {
    usersResponse: {b: true},
    queueMatchTimeOut: null,
  });
  // Read before the outcome on the next line removes the proposal. Without that outcome, it would
  // stay in the store for the following tests.
  const proposal = state().championshipJoinQueueMatches.entities.short;
  push(app.championshipJoinQueueMatchReplied, {});
  expect(proposal).toEqual({...ids, queueMatchTimeOut, usersResponse: {a: true, b: true}});
});

test('fetches an accepted team even if an older request is still in flight', async () => {
  const {id: championshipId} = findTournament('Night Open');
  await joinSolo(championshipId);
  await waitForEvents();
  const path = `/championships/v1/championship/${championshipId}/subscription/user`;
  testApp.sandbox.control.addFault({path, status: 404, delay: 200});
  // Not awaited, because the event has to arrive while this request is pending.
  const early = dispatch(app.getChampionshipSubscriptionsByUser({championshipId, userId}));
  // Yields once, so that the request can start before the event is dispatched.
  await Promise.resolve();
  const entity = {championshipId, matchAccepted: true};
  testApp.store.dispatch({
    type: app.championshipJoinQueueMatchReplied.dataActionType,
    payload: {entity},
  });
  // This response is a delayed 404, so the subscription has to come from another request that the
  // event triggers.
  await early;
  await testApp.waitForState(() => getOwnSubscription(championshipId));
  await dispatch(
    app.removeSubscription({
      championshipId,
      teamId: getOwnSubscription(championshipId)?.team?.id ?? '',
    }),
  );
});
