/*
 * Exercises the tournament slices of the store against a sandbox server whose world the tests can
 * change directly. Some tests dispatch thunks or alter the sandbox, wait for the resulting events
 * and then read the state. They share one store and one world, so an entry left behind is visible
 * to later tests, and several tests leave their tournament at the end. Other tests pass hand-made
 * actions through the root reducer, starting from the current state, which fixes the exact order
 * of request, event and response without changing the store.
 */
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import type {EntitiesState, RequestRecord} from '#/core/requests/types';
import {getPlayerId, TEAMS, TOURNAMENTS} from '#sandbox/world/story';
import type {Championship} from './championship/types';
import type {Subscription} from './subscriptions/types';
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
} from './testing/tournamentApp';

/**
 * Used as the queue's wave delay in the "Lone Wolves" test, which needs the queue entry to stay in
 * place until the test itself removes it.
 */
const NEVER = 3_600_000;

// Two later tests depend on these subscriptions and don't subscribe themselves: one emits an
// update on "Copa do Brasil", the other plays "Grand Masters" to its end.
beforeAll(async () => {
  const subscriber = {id: 'test', subscribe: true};
  testApp.store.dispatch(
    app.championshipLiveResults({championshipId: TOURNAMENTS.grandMasters.id}, subscriber),
  );
  testApp.store.dispatch(
    app.championshipUpdated({championshipId: findTournament('Copa do Brasil').id}, subscriber),
  );
  await waitForEvents();
});

test('a player joins, transfers the captaincy, becomes a coach and is removed', async () => {
  const {id: championshipId, entries} = findTournament('Night Open');
  // Memberships are keyed by tournament and user, not by their own ID. This is a function because
  // each call must read the state as it is at that moment.
  const membership = () =>
    state().championshipMemberships_next.entities[`${championshipId}|${userId}`];
  await joinSolo(championshipId);
  expect(getOwnSubscription(championshipId)).toMatchObject({
    status: 'preJoined',
    team: {status: 'TEMPORARY'},
  });
  await waitForEvents();
  // Loads the membership together with its tournament, so that the count of subscriptions can be
  // checked further down.
  await dispatch(app.getUserChampionshipMemberships({userId, championshipStatus: 'inProgress'}));

  const teamId = getOwnSubscription(championshipId)?.team?.id ?? '';
  const jun = testApp.sandbox.world.getPlayerByNickname('Jun');
  // Jun joins directly in the sandbox, not through a thunk, so the store has to learn about the
  // second roster member from the server.
  testApp.sandbox.world.tournaments.joinByInvite(teamId, jun);
  await testApp.waitForState(() => getOwnSubscription(championshipId)?.roster?.length === 2);
  // The captaincy moves first, because the next change takes the player out of the roster and
  // leaves Jun as its only member.
  await dispatch(app.changeCaptainSubscription({championshipId, teamId, captainId: jun.id}));
  const entry = entries.findByPlayer(userId);
  if (!entry) throw new Error('The player has no subscription');
  entries.update(entry, jun, {roster: [jun.id], coaches: [userId]});
  await testApp.waitForState(() => getOwnSubscription(championshipId)?.coaches?.includes(userId));
  // The player is now listed under coaches and not in the roster, but must still count as a member
  // of the team.
  expect(membership()).toMatchObject({teamId, championship: {currentSubscriptions: 6}});

  entries.removePlayer(entry, jun, userId);
  await testApp.waitForState(() => !getOwnSubscription(championshipId));
  // Passes both if the membership is gone and if it remains without a team.
  expect(membership()?.teamId).toBeUndefined();

  // No event removes the registration of the player's old team from the store. The selector must
  // return the new one.
  await joinSolo(championshipId);
  await waitForEvents();
  const selectRegistration = app.makeSelectChampionshipRegistrationByUserId();
  const registration = selectRegistration(state(), {championshipId, userId});
  // A single player identifies the new solo registration, since the old team also had Jun.
  expect(registration?.players).toHaveLength(1);
  expect(membership()?.teamId).toBe(getOwnSubscription(championshipId)?.team?.id);
  // Leaves again because later tests join "Night Open" too, and one of them expects its first
  // request for an entry to end with a 404.
  await dispatch(
    app.removeSubscription({
      championshipId,
      teamId: getOwnSubscription(championshipId)?.team?.id ?? '',
    }),
  );
});

// The test doesn't join first: the sandbox already has an entry for this team, so it can start
// with the check-in, whose result also puts the entry into the store.
test('removes a substitute, and later a subscription that no longer exists', async () => {
  const {id: championshipId, entries} = findTournament('Winter Cup');
  const teamId = TEAMS.fiveAlive.id;
  await dispatch(app.checkIn({championshipId, teamId}));
  expect(getOwnSubscription(championshipId)).toMatchObject({
    status: 'checkedIn',
    substitutes: [getPlayerId('Jun')],
  });
  await dispatch(
    app.removeSubscriptionMember({championshipId, teamId, userId: getPlayerId('Jun')}),
  );
  expect(getOwnSubscription(championshipId)?.substitutes).toEqual([]);

  await waitForEvents();
  // Takes the entry straight out of the sandbox's array instead of using a method such as
  // removePlayer. The store still holds it, and only another request can show that it is gone.
  entries.allEntries.shift();
  // The fault affects just the first of the two identical requests below. A 403 doesn't say
  // whether the entry exists, so the stored one must stay; the second request finds no entry and
  // removes it.
  testApp.sandbox.control.addFault({path: '/championships', status: 403});
  await dispatch(app.getChampionshipSubscriptionsByUser({championshipId, userId}));
  expect(getOwnSubscription(championshipId)).toBeDefined();
  await dispatch(app.getChampionshipSubscriptionsByUser({championshipId, userId}));
  expect(getOwnSubscription(championshipId)).toBeUndefined();
});

test('an empty payload removes the subscription, the queue entry and the progress', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  // Changes the delays object of the sandbox queue in place. If there were no queue, the
  // assignment would go to a throwaway object.
  Object.assign(queue?.delays ?? {}, {wave: NEVER});
  const open = findTournament('Night Open').id;
  const path = '/championships/v1/championship';
  const ids = {screeningId: 's', userId};
  await joinSolo(open);
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  // Puts the progress into the store with a hand-made success action, so no screening has to be
  // started on the server.
  testApp.store.dispatch(
    app.createUserScreeningProgress.success('begun', {screening_id: 's', user_id: userId}, ids),
  );
  // The order matches the three requests in the read function: subscription, queue entry,
  // screening progress.
  const getRecords = () => [
    getOwnSubscription(open),
    state().championshipJoinQueueEntries.entities[championshipId],
    state().championshipScreeningUserProgress.entities.s,
  ];
  // Both waits come before the faults are added, so that joining and queueing have settled and the
  // records are known to exist before anything tries to remove them.
  await waitForEvents();
  await waitForQueueRequests();
  expect(getRecords()).not.toContain(undefined);

  // Sends the three requests one after the other and answers each with the given body and status
  // 200. Each fault is added right before its own request, so that it is there when the request
  // goes out.
  const read = async (body: unknown) => {
    for (const [call, thunk] of [
      [
        `${path}/${open}/subscription/user`,
        app.getChampionshipSubscriptionsByUser({championshipId: open, userId}),
      ],
      [
        `${path}/${championshipId}/queue/entry`,
        app.getChampionshipJoinQueueEntry({championshipId, userId}),
      ],
      ['/screening', app.getUserScreeningProgress(ids)],
    ] as const) {
      testApp.sandbox.control.addFault({path: call, status: 200, body});
      await dispatch(thunk);
    }
  };
  // A plain string with status 200 is what a Wi-Fi login page might return. It isn't a valid
  // answer from the API, so all three records must survive it.
  await read('Sign in to this network');
  expect(getRecords()).not.toContain(undefined);
  // Here the response has the expected shape and explicitly says that there is nothing, so all
  // three records must go.
  await read({payload: null});
  expect(getRecords()).toEqual([undefined, undefined, undefined]);

  // The entry still exists in the sandbox, because only the faked responses said otherwise.
  // Loading it again provides the team ID that is needed to leave.
  await dispatch(app.getChampionshipSubscriptionsByUser({championshipId: open, userId}));
  await dispatch(
    app.removeSubscription({
      championshipId: open,
      teamId: getOwnSubscription(open)?.team?.id ?? '',
    }),
  );
});

// Plays the same race in both directions: a "not found" that is older than joining, then a found
// entry that is older than leaving.
test('an outdated response doesn’t undo joining or leaving', async () => {
  const {id: championshipId} = findTournament('Night Open');
  const {request, success, failure, getRequestIdAndPagination} =
    app.getChampionshipSubscriptionsByUser;
  const args = {championshipId, userId};
  await dispatch(app.getChampionshipSubscriptionsByUser(args));
  // The request ID is derived from the arguments, so the same arguments lead to the record of the
  // request that was just made. Its real 404 error is reused below for the hand-made failure.
  const {requestId} = getRequestIdAndPagination(args);
  const record = state().championshipSubscriptions.requests[requestId];
  expect(record?.error).toMatchObject({response: {status: 404}});

  // Marks the start of a request before the player joins. No network call belongs to it; the test
  // decides when it ends.
  testApp.store.dispatch(request('slow', args));
  await joinSolo(championshipId);
  await waitForEvents();
  // The 404 was true when the request began, but the player has joined since, so it must not
  // remove the entry.
  testApp.store.dispatch(failure('slow', record?.error, args));
  const joined = getOwnSubscription(championshipId);
  expect(joined).toBeDefined();

  testApp.store.dispatch(request('slow', args));
  await dispatch(app.removeSubscription({championshipId, teamId: joined?.team?.id ?? ''}));
  await waitForEvents();
  // The response contains the entry as it was before leaving and must not bring it back. The
  // condition only narrows the type, as the entry was already checked above.
  if (joined) testApp.store.dispatch(success('slow', joined, args));
  expect(getOwnSubscription(championshipId)).toBeUndefined();
});

test('outdated responses don’t undo events that arrived during the request', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  // One set of arguments serves every request below, so it holds each kind of ID that they might
  // look up.
  const ids = {championshipId: 'c', queueMatchId: 'q', registrationId: 'r', screeningId: 's'};
  const entry = {
    id: 'e',
    championship: {id: 'c'},
    team: {id: 't'},
    leader: userId,
    roster: [userId],
    status: 'joined' as const,
  };
  const proposal = {id: 'q', championshipId: 'c'};
  const registration = {id: 'r', competition: {id: 'c'}, players: [], status: 'PENDING'};
  const progress = {screening_id: 's', completed: false, steps: []};
  // Each row holds a request, its response, an event and the event's message. In the first row,
  // the response lists the entry "e" while the event says that its team has left, so a late
  // response must not add "e" again.
  const races = [
    [app.getChampionshipSubscriptions, {items: [entry]}, app.championshipLeft, {entity: entry}],
    [app.joinChampionship, entry, app.championshipLeft, {entity: entry}],
    [
      app.updateSubscriptionV2,
      entry,
      app.championshipSubscriptionUpdated,
      {entity: {...entry, roster: []}},
    ],
    [
      app.getChampionshipJoinQueueMatch,
      proposal,
      app.championshipJoinQueueMatchReplied,
      {entity: proposal},
    ],
    [
      app.getChampionshipJoinQueueEntry,
      {...proposal, queueMatchId: 'q'},
      app.championshipJoinQueueMatchReplied,
      {entity: proposal},
    ],
    [
      app.getChampionshipRegistration,
      registration,
      app.competitionRegistrationUpdated,
      {registration: {...registration, status: 'READY'}},
    ],
    [
      app.getUserScreeningProgress,
      progress,
      app.screeningProgressUpdated,
      {...progress, completed: true},
    ],
  ] as const;
  for (const [{request, success, selectDomain}, response, event, message] of races) {
    // The request and the response carry the same ID, which is what ties them together.
    const meta = {request: {id: 'slow', args: ids}};
    const [requestAction, responseAction] = [
      {type: request.type, meta},
      {type: success.type, payload: response, meta},
    ];
    const eventAction = {type: event.dataActionType, payload: message};
    // Every call starts from the same store state and applies the actions in the given order. It
    // returns only the entities of the slice that the request belongs to, so changes to request
    // records don't affect the comparison.
    const getEntitiesAfter = (...actions: UnknownAction[]) =>
      (selectDomain(actions.reduce(rootReducer, state())) as EntitiesState).entities;
    // If the event arrives between request and response, the result must be the same as with the
    // event alone. The action type is part of the compared array so that a failure shows which row
    // broke.
    expect([success.type, getEntitiesAfter(requestAction, eventAction, responseAction)]).toEqual([
      success.type,
      getEntitiesAfter(eventAction),
    ]);
    // A response isn't outdated if its request started after the event.
    expect([success.type, getEntitiesAfter(eventAction, requestAction, responseAction)]).toEqual([
      success.type,
      getEntitiesAfter(requestAction, responseAction),
    ]);
    // Guards the two checks above: if the event and the response led to the same entities, both
    // would pass without proving anything.
    expect(getEntitiesAfter(eventAction)).not.toEqual(
      getEntitiesAfter(requestAction, responseAction),
    );
  }
});

test('a partial event keeps the stored fields and triggers a refetch', async () => {
  const {id: championshipId, entries} = findTournament('Campus Series');
  const {world} = testApp.sandbox;
  const {emit} = world;
  // Replaces the sandbox's emit so that events carry little more than IDs. The removed fields can
  // then reach the store only through a new request.
  world.emit = (channel, event, message) => {
    const {entity, registration} = message as Record<string, Record<string, unknown>>;
    const {id, championship, subscription} = {...entity} as {
      [field: string]: unknown;
      subscription?: Subscription;
    };
    // There are two kinds of entity. One wraps a subscription, whose tournament is moved to the
    // outer level; the other is the subscription itself. Its roster becomes null, which must not
    // overwrite the stored roster.
    const short = subscription
      ? {subscription: {id: subscription.id}, championship: subscription.championship}
      : {id, championship, roster: null};
    // The original emit was read from the object as a bare function, so it needs the world passed
    // as "this". Messages with neither a registration nor an entity go through unchanged.
    emit.call(
      world,
      channel,
      event,
      registration ? {registration: {id: registration.id}} : entity ? {entity: short} : message,
    );
  };
  await joinSolo(championshipId);
  const joinedStates: boolean[] = [];
  // Records after every store change whether the entry exists. This also catches an entry that
  // disappears for a moment during the refetch, which a check at the end would miss.
  const unsubscribe = testApp.store.subscribe(() =>
    joinedStates.push(Boolean(getOwnSubscription(championshipId))),
  );
  const registrationId = getOwnSubscription(championshipId)?.registration?.id ?? '';
  await dispatch(app.getChampionshipRegistration({championshipId, registrationId}));
  const players = () =>
    state().championshipRegistration.entities[registrationId]?.players?.map(
      (player: {id: string}) => player.id,
    );

  const entry = entries.findByPlayer(userId);
  if (!entry) throw new Error('The player has no subscription');
  const jun = world.getPlayerByNickname('Jun');
  entries.addPlayer(entry, jun);
  // The shortened event has no roster, so Jun can appear here only after the entry was loaded
  // again. The same goes for the registration's players on the next line.
  await testApp.waitForState(() => getOwnSubscription(championshipId)?.roster?.includes(jun.id));
  await testApp.waitForState(() => players()?.includes(jun.id));
  unsubscribe();
  expect(joinedStates).not.toContain(false);

  // Jun takes over as leader before the player is removed, so the team lives on without the player
  // and can add them again below.
  entry.leader = jun.id;
  entries.removePlayer(entry, jun, userId);
  await testApp.waitForState(() => !getOwnSubscription(championshipId));
  // The player is added to a team that is no longer in the store.
  entries.addPlayer(entry, world.demoPlayer);
  // The leader isn't part of the shortened event, and the store no longer has the entry, so this
  // value must come from a request.
  await testApp.waitForState(() => getOwnSubscription(championshipId)?.leader === jun.id);
  entries.removePlayer(entry, jun, userId);
  await testApp.waitForState(() => !getOwnSubscription(championshipId));
  // Later tests use the same world and need complete events again.
  world.emit = emit;
});

test('loads the registration of an easy join if the event lacks it', async () => {
  const {id: championshipId, entries} = findTournament('Early Birds');
  const {world} = testApp.sandbox;
  // Must be bound before the spy is installed. Afterwards, world.emit is the mock, and calling it
  // from within itself would never end.
  const emit = world.emit.bind(world);
  // Swallows events about registrations and strips the registration from all others, so that no
  // event can deliver it.
  const emitSpy = jest.spyOn(world, 'emit').mockImplementation((channel, event, message) => {
    const {entity, registration} = message as {entity?: Subscription; registration?: object};
    if (!registration) emit(channel, event, {entity: {...entity, registration: undefined}});
  });
  const registration = () => getOwnSubscription(championshipId)?.registration?.id;
  await dispatch(app.getChampionship({championshipId}));
  // The player joins on another phone.
  const entry = entries.join(world.demoPlayer, userId);
  // Waits until the registration has an ID. As the events lack it, the app must have requested it.
  await testApp.waitForState(registration);
  const joined = getOwnSubscription(championshipId) as Subscription;
  entries.leave(entry, world.demoPlayer);
  await testApp.waitForState(() => !getOwnSubscription(championshipId));
  emitSpy.mockRestore();

  // The event may arrive before the response.
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  // Combines the arguments of both requests in the loop, so the same object fits either one.
  const args = {championshipId, userId, teamId: userId, team: {}};
  for (const {request, success} of [
    app.joinChampionship,
    app.getChampionshipSubscriptionsByUser,
  ] as const) {
    const actions = [
      request('slow', args),
      {
        type: app.championshipJoined.dataActionType,
        payload: {entity: {...joined, registration: undefined}},
      },
      success('slow', joined, args),
    ];
    const {championshipSubscriptions} = (actions as UnknownAction[]).reduce<RootState>(
      rootReducer,
      state(),
    );
    // The event makes the response outdated, yet the response has the registration that the event
    // lacks. The stored entry must therefore end up complete.
    expect(championshipSubscriptions.entities[joined.id]).toEqual(joined);
  }
});

test('a premade team joins, leaves, and replaces a temporary team', async () => {
  // The first five members form the roster and the others become substitutes. With six IDs, that
  // gives five players and one substitute.
  const {id: teamId, memberIds} = TEAMS.fiveAlive;
  const team = {
    teamId,
    leader: userId,
    roster: memberIds.slice(0, 5),
    substitutes: memberIds.slice(5),
  };
  const classic = {championshipId: findTournament('Premade Masters').id, teamId};
  await dispatch(app.joinChampionship({...classic, team}));
  expect(getOwnSubscription(classic.championshipId)).toMatchObject({
    status: 'joined',
    team: {type: 'premade'},
  });
  await dispatch(app.removeSubscription(classic));
  await waitForEvents();
  expect(getOwnSubscription(classic.championshipId)).toBeUndefined();

  const {id: championshipId} = findTournament('Early Birds');
  await joinSolo(championshipId);
  const {id: subscriptionId = '', status} = getOwnSubscription(championshipId) ?? {};
  expect(status).toBe('preRegistered');
  // Joining alone created a temporary team. The update names the premade team for the same
  // subscription, which must then be registered with that team.
  await dispatch(app.updateSubscriptionV2({championshipId, subscriptionId, changes: team}));
  await waitForEvents();
  expect(getOwnSubscription(championshipId)).toMatchObject({
    status: 'registered',
    team: {id: teamId, status: 'STABLE'},
  });
});

test.each([
  ['Full House', 'comp_br28'],
  ['Top Floor', 'comp_br21'],
  ['Prairie Open', 'comp_br39'],
  ['Copa do Brasil', 'comp_br79'],
  ['Veterans’ Night', 'champ_f18'],
  ['Signed and Sealed', 'champ_f11'],
  ['Premade Masters', 'comp_br61'],
  ['Spring Invitational', 'comp_br47'],
])('%s rejects the player with the error %s', async (name, code) => {
  // A rejected join doesn't throw here; its error is kept in the store's request record, which is
  // read next.
  await joinSolo(findTournament(name).id);
  // Takes the last record, as new request IDs are appended to the object. Each row joins a
  // different tournament, so the last one belongs to the join above.
  const error = Object.values<RequestRecord>(state().championshipSubscriptions.requests).at(
    -1,
  )?.error;
  expect(error).toMatchObject({response: {data: {errors: [{code}]}}});
});

test('events replace whole arrays, and unsafe keys and IDs have no effect', async () => {
  const tournament = findTournament('Copa do Brasil');
  const args = {championshipId: tournament.id};
  await dispatch(app.getChampionship(args));
  const read = state().championship.entities[tournament.id] as Championship;
  // Starts a request before the events below, so that its response counts as outdated when it is
  // delivered further down.
  testApp.store.dispatch(app.getChampionship.request('slow', args));
  // JSON.parse creates "__proto__" as an ordinary own property, as in a real message. In an object
  // literal, it would set the prototype instead.
  const changes = JSON.parse(
    '{"joinChecks": {"whitelistGeoCountries": ["BR"], "__proto__": {"bad": 1}}}',
  );
  tournament.emit('championshipUpdated', {entity: {id: tournament.id, ...changes}});
  await waitForEvents();
  const {joinChecks} = state().championship.entities[tournament.id] ?? {};
  // Objects are merged, so checkGame survives, whereas the list of countries is replaced as a
  // whole.
  expect(joinChecks).toMatchObject({checkGame: true, whitelistGeoCountries: ['BR']});
  expect(joinChecks).not.toHaveProperty('bad');
  // An outdated response doesn't undo changes from events, but still updates other fields.
  testApp.store.dispatch({
    type: app.championshipParticipantsUpdated.dataActionType,
    payload: {entity: {championshipId: tournament.id, participants: {total: 77}}},
  });
  // The response has the old joinChecks and the old number of participants, but a new name. Only
  // the name may be taken over: the joinChecks from the event and the total of 77 must stay.
  testApp.store.dispatch(app.getChampionship.success('slow', {...read, name: 'Copa'}, args));
  expect(state().championship.entities[tournament.id]?.joinChecks).toEqual(joinChecks);
  expect(state().championship.entities[tournament.id]).toMatchObject({
    name: 'Copa',
    currentSubscriptions: 77,
  });
  // The first response may also be older than an event.
  const first = {championshipId: 'first'};
  // This tournament isn't in the store yet. The event sets the status "started" during the
  // request, so the response may fill in the name but not reset the status to "checkin".
  testApp.store.dispatch(app.getChampionship.request('first', first));
  testApp.store.dispatch({
    type: app.championshipUpdated.dataActionType,
    payload: {entity: {id: 'first', status: 'started'}},
  });
  testApp.store.dispatch(
    app.getChampionship.success('first', {...read, id: 'first', status: 'checkin'}, first),
  );
  expect(state().championship.entities.first).toMatchObject({name: read.name, status: 'started'});

  // The slashes and the question mark must be encoded. Otherwise, this ID would change the path of
  // the request instead of being a single segment of it.
  await dispatch(app.getChampionship({championshipId: '../../users?x'}));
  expect(testApp.sandbox.control.requests.map(({path}) => path)).toContain(
    '/championships/v1/championship/..%2F..%2Fusers%3Fx',
  );
});

test('reducers don’t throw on invalid responses and events', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const {CURRENT_USER_EVENTS} =
    require('#/app/CurrentUserSocket') as typeof import('#/app/CurrentUserSocket');
  // Collects the success type of each request and the data type of each event. Exports that have
  // neither yield an empty array, which flatMap drops.
  const types = [...Object.values(app), ...CURRENT_USER_EVENTS]
    .flatMap(creator => {
      const {success, dataActionType} = creator as {
        success?: {type: string};
        dataActionType?: string;
      };
      return success?.type ?? dataActionType ?? [];
    })
    .filter(type => /^(championship|competition)/.test(type));
  const args = {championshipId: 'c', screeningId: 's', screening_id: 's', stepIdOrder: [], userId};
  for (const type of types) {
    // Covers a missing payload, a wrong primitive, empty objects, and lists or fields with null
    // where an object is expected.
    for (const payload of [
      undefined,
      null,
      7,
      {},
      [null],
      {items: [null, {}], entity: {}, steps: 7},
      {entity: null},
    ]) {
      expect(() =>
        rootReducer(state(), {type, payload, meta: {request: {id: 'x', args}}}),
      ).not.toThrow();
    }
  }
});

test('completing the screening makes the player ready in the registration', async () => {
  const {id: championshipId, screening} = findTournament('Campus Series');
  const screeningId = screening?.id ?? '';
  const progress = () => state().championshipScreeningUserProgress.entities[screeningId];
  // Follows the path from the player's entry to its registration and reads the status of the first
  // player, who is the user after joining alone.
  const status = () =>
    state().championshipRegistration.entities[
      getOwnSubscription(championshipId)?.registration?.id ?? ''
    ]?.players?.[0]?.status;
  await joinSolo(championshipId);
  await testApp.waitForState(() => status() === 'PLAYER_PENDING');

  await dispatch(app.createUserScreeningProgress({screeningId, userId}));
  await dispatch(
    app.completeChampionshipScreeningStep({
      screening_id: screeningId,
      step_id: 'conduct',
      user_id: userId,
    }),
  );
  // Completes the remaining requirements directly in the sandbox, so the store doesn't know about
  // them until the progress is refreshed.
  testApp.sandbox.world.tournaments.completeAppSteps(screening?.spaceId ?? '', userId);
  testApp.sandbox.world.demoPlayer.platforms.steam = {};
  // The first refresh fails with a 403 and must keep the stored progress. The second one gets the
  // real answer.
  testApp.sandbox.control.addFault({path: '/screening', status: 403});
  await dispatch(app.refreshUserScreeningProgress({screeningId, userId}));
  expect(progress()).toBeDefined();
  await dispatch(app.refreshUserScreeningProgress({screeningId, userId}));
  await dispatch(app.completeChampionshipScreening({screeningId, userId}));
  // Two slices have to change: the progress becomes completed, and the registration must show the
  // player as ready.
  await testApp.waitForState(() => progress()?.completed && status() === 'PLAYER_READY');
});

test('players can join a classic tournament before they complete its screening', async () => {
  const {id} = findTournament('Pit Stop Trials');
  await joinSolo(id);
  // Also proves that the entry exists, because undefined wouldn't equal an empty list.
  expect(getOwnSubscription(id)?.screeningsCompleted).toEqual([]);
});

test('an outdated list of memberships doesn’t restore a team that the player left', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const {request, success} = app.getUserChampionshipMemberships;
  const listed = {id: 'm', user: {id: userId}, championship: {id: 'c'}, teamId: 't'};
  const requestAction = request('slow', {userId});
  const responseAction = success('slow', {items: [listed]}, {userId});
  // The entity doesn't say who left, so the user's ID is passed in the action's meta.
  const left = {
    type: app.championshipLeft.dataActionType,
    payload: {entity: {id: 'e', championship: {id: 'c'}}},
    meta: {userId},
  };
  const teamAfter = (...actions: UnknownAction[]) =>
    actions.reduce<RootState>(rootReducer, state()).championshipMemberships_next.entities[
      `c|${userId}`
    ]?.teamId;
  // If the player leaves during the request, the listed team "t" must not return. If the request
  // starts after leaving, the list is newer and "t" is correct.
  expect([
    teamAfter(requestAction, left, responseAction),
    teamAfter(left, requestAction, responseAction),
  ]).toEqual([undefined, 't']);
});

test('clears the player’s team in tournaments that a complete list no longer contains', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const {success} = app.getUserChampionshipMemberships;
  const championshipStatus = 'inProgress' as const;
  // Builds the response to a request for the first ten memberships. The extra arguments can narrow
  // it to certain games or lower the limit.
  const list = (names: string[], more: {limit?: number; games?: string} = {}) => {
    const items = names.map(id => ({
      id,
      user: {id: userId},
      championship: {id, game: 'g'},
      championshipStatus,
      teamId: 't',
    }));
    return success('list', {items}, {userId, championshipStatus, offset: 0, limit: 10, ...more});
  };
  // Counts only tournaments of the made-up game "g", because the current state may contain
  // memberships from earlier tests.
  const joinedAfter = (...lists: UnknownAction[]) =>
    Object.values(
      lists.reduce<RootState>(rootReducer, state()).championshipMemberships_next.entities,
    ).flatMap(({championship, teamId}) =>
      teamId && championship.game === 'g' ? championship.id : [],
    );
  const both = list(['a', 'b']);
  // One result for a limit of ten means that the list is complete, so the player is no longer in
  // "b".
  expect(joinedAfter(both, list(['a']))).toEqual(['a']);
  // Another game's list or a single page doesn't show that the other tournaments are over.
  expect(joinedAfter(both, list([], {games: 'h'}))).toEqual(['a', 'b']);
  // One result for a limit of one fills the page, so "b" might be on the next page and must stay.
  expect(joinedAfter(both, list(['a'], {limit: 1}))).toEqual(['a', 'b']);
});

test('loads more results after a page with an invalid placement', async () => {
  const page = {championshipId: 'any', offset: 0, limit: 2};
  // The null placement must still count. It is stored as an empty ID, so the page has two results
  // for a limit of two and more can be loaded.
  const placements = [null, {id: 'A', name: 'A'}];
  const body = {payload: [{bounds: {left: 1, right: 2}, placements}]};
  testApp.sandbox.control.addFault({path: '/championships-results', status: 200, body});
  await dispatch(app.getPaginatedChampionshipResults(page));
  const {requestId} = app.getPaginatedChampionshipResults.getRequestIdAndPagination(page);
  expect(state().championshipResults.requests[requestId]).toMatchObject({
    result: ['', 'A'],
    pagination: {hasMore: true},
  });
});

test('pages and events lead to the server’s results, even after a disconnection', async () => {
  const tournament = findTournament('Grand Masters');
  const championshipId = tournament.id;
  const page = (offset: number) =>
    dispatch(app.getPaginatedChampionshipResults({championshipId, offset, limit: 40}));
  // Sorts the names within each group, so only the group in which a participant is placed matters,
  // not the order inside it.
  const names = (groups?: {placements: {name?: string | null}[]}[]) =>
    groups?.map(({placements}) => placements.map(({name}) => name).sort());
  const getStoredNames = () => names(state().championshipResults.entities[championshipId]);

  // The pages are loaded out of order and at different stages of the tournament, so the store has
  // to combine older pages, newer pages and events. Offsets 0, 40, 80 and 120 cover all 128
  // participants.
  await page(80);
  tournament.advance();
  await page(0);
  while (tournament.status === 'started') tournament.advance();
  await page(40);
  await page(120);
  await waitForEvents();
  const before = getStoredNames();
  expect(before?.flat()).toHaveLength(128);

  // With the connection dropped, no event can report the swap that follows. Loading the first page
  // must be enough to correct the stored results.
  testApp.sandbox.control.realtime.dropConnections();
  tournament.play?.swapFirstTwo();
  await page(0);
  expect(getStoredNames()).toEqual(names(tournament.play?.getResults()));
  // Makes sure that the swap really changed something: the former second group is now the first.
  expect(getStoredNames()?.[0]).toEqual(before?.[1]);
  await waitForEvents();
});

test('only complete results remove disqualified participants, not single pages', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  // Turns each letter into one placement, so "AB" becomes two participants who share the places 5
  // to 8.
  const range = (ids: string) => [
    {bounds: {left: 5, right: 8}, placements: [...ids].map(id => ({id, name: id}))},
  ];
  const ids = {championshipId: 'struck'};
  const page = (offset: number, names: string) =>
    app.getPaginatedChampionshipResults.success('page', range(names), {...ids, offset, limit: 2});
  const whole = app.getChampionshipResults.success('whole', range('ACD'), ids);
  const getIdsAfter = (...actions: UnknownAction[]) =>
    actions
      .reduce<RootState>(rootReducer, state())
      .championshipResults.entities.struck?.[0]?.placements.map(({id}) => id)
      .join();
  // When the first page is loaded again, it has "AC" instead of "AB". B might just have moved to
  // another page, so B stays until the whole list arrives without it.
  const pages = [page(0, 'AB'), page(2, 'CD'), page(0, 'AC')];
  expect([getIdsAfter(...pages), getIdsAfter(...pages, whole)]).toEqual(['A,B,C,D', 'A,C,D']);
});

test('every sandbox tournament can be finished and responds to all requests', async () => {
  const {world, url} = testApp.sandbox;
  // These requests go straight to the sandbox and bypass the app, so they need an access token of
  // their own.
  const headers = {Authorization: `Bearer ${world.logins.issueTokens(userId).access_token}`};
  const get = async (path: string) => {
    const response = await fetch(url + path, {headers});
    // Compares the path along with the status, so that a failure names the request.
    expect([path, response.status]).toEqual([path, 200]);
    return ((await response.json()) as {payload: unknown}).payload;
  };
  // Picks the tournaments by the ending of their names: "I", "II", "III" or "Laps".
  for (const {id, seed} of world.tournaments
    .getAllTournaments()
    .filter(({seed}) => / (I|II|III|Laps)$/.test(seed.name))) {
    const tournament = world.tournaments.get(id);
    expect(tournament.status).toBe(seed.status);
    if (seed.status === 'started') {
      expect(await get(`/match/v2/match?entityId=${id}&state=ONGOING`)).not.toEqual([]);
      await get(`/championships/v1/championship/${id}/group/1?round=1,2`);
      const [board] = (await get(`/leaderboard/v2/ranking/championship/${id}`)) as {
        leaderboard: {id: string};
      }[];
      const teamId = tournament.entries.allEntries[0]?.teamId;
      expect(await get(`/leaderboard/v2/ranking/championship/${id}/${teamId}`)).not.toEqual([]);
      await get(`/championships/v2/championship/${id}/configuration`);
      await get(`/leaderboard/v2/ranking/${board?.leaderboard.id}`);
      if (tournament.mode.mode === 'ffa') {
        expect(await get(`/leaderboard/v1/standings/${id}?round=1&group=1&segment=1`)).not.toEqual(
          [],
        );
        await get(`/leaderboard/v2/ranking/championship/${id}/1/1/1`);
      }
    }
    // Plays each tournament to its end, whatever status it started with.
    while (tournament.status !== 'finished') tournament.advance();
    const placed = tournament.play?.placementGroups ?? [];
    // The best group must begin at first place, and the groups together must contain as many
    // different entries as had joined. Using a set prevents an entry that is placed twice from
    // hiding one that is missing.
    expect([
      seed.name,
      placed[0]?.left,
      new Set(placed.flatMap(({entries}) => entries)).size,
    ]).toEqual([seed.name, 1, seed.joined]);
  }
});
