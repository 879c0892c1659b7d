import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import type {AppThunk, EntitiesState, RequestRecord} from '#/core/requests/types';
import {NotFoundError} from '#/core/rest/errors';
import {getPlayerId, TEAMS, TOURNAMENTS} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../../tests/testApp';
import type {Championship} from './championship/types';
import type {JoinQueueEntry} from './joinQueue/types';
import type {Subscription} from './subscriptions/types';

const NEVER = 3_600_000;

const load = () => ({
  ...(require('./championship/requests') as typeof import('./championship/requests')),
  ...(require('./championship/events') as typeof import('./championship/events')),
  ...(require('./subscriptions/requests') as typeof import('./subscriptions/requests')),
  ...(require('./subscriptions/selectors') as typeof import('./subscriptions/selectors')),
  ...(require('./memberships/requests') as typeof import('./memberships/requests')),
  ...(require('./joinQueue/requests') as typeof import('./joinQueue/requests')),
  ...(require('./screening/requests') as typeof import('./screening/requests')),
  ...(require('./registration/requests') as typeof import('./registration/requests')),
  ...(require('./registration/selectors') as typeof import('./registration/selectors')),
  ...(require('./subscriptions/events') as typeof import('./subscriptions/events')),
  ...(require('./joinQueue/events') as typeof import('./joinQueue/events')),
  ...(require('./screening/events') as typeof import('./screening/events')),
  ...(require('./registration/events') as typeof import('./registration/events')),
  ...(require('./rounds/requests') as typeof import('./rounds/requests')),
  ...(require('./results/requests') as typeof import('./results/requests')),
  ...(require('./results/events') as typeof import('./results/events')),
});

let testApp: TestApp;
let app: ReturnType<typeof load>;
const userId = getPlayerId('demo');

const state = () => testApp.store.getState();
const dispatch = (thunk: AppThunk<Promise<void>>) => testApp.store.dispatch(thunk);
const findTournament = (name: string) => {
  const {tournaments} = testApp.sandbox.world;
  return tournaments.get(tournaments.getAllTournaments().find(({seed}) => seed.name === name)?.id);
};
const getOwnSubscription = (championshipId: string) =>
  app.selectChampionshipSubscriptionByUserId(state(), {championshipId, userId});
const joinSolo = (championshipId: string) =>
  dispatch(
    app.joinChampionship({
      championshipId,
      teamId: userId,
      team: {leader: userId, roster: [userId], substitutes: []},
    }),
  );
const getToastMessage = () => state().toasts.entity.config?.sharedMessage;

/** Waits until an event arrives, so that all earlier subscriptions and events are processed. */
async function waitForEvents(): Promise<void> {
  const id = `echo-${testApp.actions.length}`;
  await testApp.waitForState(({championshipRegistration}) => {
    testApp.sandbox.world.emitToPlayer(userId, 'competition_registration_updated', {
      registration: {id},
    });
    return championshipRegistration.entities[id];
  });
}

/**
 * Waits for the requests of the queue's worker. Otherwise, they could receive a response that is
 * meant for the test's own request.
 */
const waitForQueueRequests = () =>
  testApp.waitForState(
    ({awaitedJoinQueues, championshipJoinQueueEntries: {requests}}) =>
      awaitedJoinQueues.entity.length > 0 &&
      Object.values(requests).every(({status}) => status !== 'loading'),
  );

/**
 * Withholds the outcome event of a proposal, and returns a function that sends it. If
 * `replacementEvent` is given, an event of that name is sent immediately.
 */
function delayOutcomeEvent(replacementEvent?: string): () => void {
  const {world} = testApp.sandbox;
  const emit = world.emitToPlayer.bind(world);
  let emitOutcome = () => {};
  const emitSpy = jest.spyOn(world, 'emitToPlayer').mockImplementation((id, event, message) => {
    const isOutcome = id === userId && event === 'championshipQueueMatchReplied';
    if (!isOutcome) return emit(id, event, message);
    emitOutcome = () => emit(id, event, message);
    if (replacementEvent) emit(id, replacementEvent, message);
  });
  return () => {
    emitSpy.mockRestore();
    emitOutcome();
  };
}

beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  app = load();
  await testApp.waitForState(({session}) => session);
  const {CURRENT_USER_EVENTS} =
    require('#/app/CurrentUserSocket') as typeof import('#/app/CurrentUserSocket');
  const subscriber = {id: 'test', subscribe: true};
  testApp.store.dispatch(
    app.championshipLiveResults({championshipId: TOURNAMENTS.grandMasters.id}, subscriber),
  );
  testApp.store.dispatch(
    app.championshipUpdated({championshipId: findTournament('Copa do Brasil').id}, subscriber),
  );
  for (const event of CURRENT_USER_EVENTS) testApp.store.dispatch(event({userId}, subscriber));
  await waitForEvents();
});

afterEach(() => {
  testApp.sandbox.control.clearFaults();
  jest.restoreAllMocks();
});

test('a player joins, transfers the captaincy, becomes a coach and is removed', async () => {
  const {id: championshipId, entries} = findTournament('Night Open');
  const membership = () =>
    state().championshipMemberships_next.entities[`${championshipId}|${userId}`];
  await joinSolo(championshipId);
  expect(getOwnSubscription(championshipId)).toMatchObject({
    status: 'preJoined',
    team: {status: 'TEMPORARY'},
  });
  await waitForEvents();
  await dispatch(app.getUserChampionshipMemberships({userId, championshipStatus: 'inProgress'}));

  const teamId = getOwnSubscription(championshipId)?.team?.id ?? '';
  const jun = testApp.sandbox.world.getPlayerByNickname('Jun');
  testApp.sandbox.world.tournaments.joinByInvite(teamId, jun);
  await testApp.waitForState(() => getOwnSubscription(championshipId)?.roster?.length === 2);
  await dispatch(app.changeCaptainSubscription({championshipId, teamId, captainId: jun.id}));
  const entry = entries.findByPlayer(userId);
  if (!entry) throw new Error('The player has no subscription');
  entries.update(entry, jun, {roster: [jun.id], coaches: [userId]});
  await testApp.waitForState(() => getOwnSubscription(championshipId)?.coaches?.includes(userId));
  expect(membership()).toMatchObject({teamId, championship: {currentSubscriptions: 6}});

  entries.removePlayer(entry, jun, userId);
  await testApp.waitForState(() => !getOwnSubscription(championshipId));
  expect(membership()?.teamId).toBeUndefined();

  // No event removes the registration of the player's old team from the store. The selector must
  // return the new one.
  await joinSolo(championshipId);
  await waitForEvents();
  const selectRegistration = app.makeSelectChampionshipRegistrationByUserId();
  const registration = selectRegistration(state(), {championshipId, userId});
  expect(registration?.players).toHaveLength(1);
  expect(membership()?.teamId).toBe(getOwnSubscription(championshipId)?.team?.id);
  await dispatch(
    app.removeSubscription({
      championshipId,
      teamId: getOwnSubscription(championshipId)?.team?.id ?? '',
    }),
  );
});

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
  entries.allEntries.shift();
  testApp.sandbox.control.addFault({path: '/championships', status: 403});
  await dispatch(app.getChampionshipSubscriptionsByUser({championshipId, userId}));
  expect(getOwnSubscription(championshipId)).toBeDefined();
  await dispatch(app.getChampionshipSubscriptionsByUser({championshipId, userId}));
  expect(getOwnSubscription(championshipId)).toBeUndefined();
});

test('an empty payload removes the subscription, the queue entry and the progress', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  Object.assign(queue?.delays ?? {}, {wave: NEVER});
  const open = findTournament('Night Open').id;
  const path = '/championships/v1/championship';
  const ids = {screeningId: 's', userId};
  await joinSolo(open);
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  testApp.store.dispatch(
    app.createUserScreeningProgress.success('begun', {screening_id: 's', user_id: userId}, ids),
  );
  const getRecords = () => [
    getOwnSubscription(open),
    state().championshipJoinQueueEntries.entities[championshipId],
    state().championshipScreeningUserProgress.entities.s,
  ];
  await waitForEvents();
  await waitForQueueRequests();
  expect(getRecords()).not.toContain(undefined);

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
  await read('Sign in to this network');
  expect(getRecords()).not.toContain(undefined);
  await read({payload: null});
  expect(getRecords()).toEqual([undefined, undefined, undefined]);

  await dispatch(app.getChampionshipSubscriptionsByUser({championshipId: open, userId}));
  await dispatch(
    app.removeSubscription({
      championshipId: open,
      teamId: getOwnSubscription(open)?.team?.id ?? '',
    }),
  );
});

test('an outdated response doesn’t undo joining or leaving', async () => {
  const {id: championshipId} = findTournament('Night Open');
  const {request, success, failure, getRequestIdAndPagination} =
    app.getChampionshipSubscriptionsByUser;
  const args = {championshipId, userId};
  await dispatch(app.getChampionshipSubscriptionsByUser(args));
  const {requestId} = getRequestIdAndPagination(args);
  const record = state().championshipSubscriptions.requests[requestId];
  expect(record?.error).toMatchObject({response: {status: 404}});

  testApp.store.dispatch(request('slow', args));
  await joinSolo(championshipId);
  await waitForEvents();
  testApp.store.dispatch(failure('slow', record?.error, args));
  const joined = getOwnSubscription(championshipId);
  expect(joined).toBeDefined();

  testApp.store.dispatch(request('slow', args));
  await dispatch(app.removeSubscription({championshipId, teamId: joined?.team?.id ?? ''}));
  await waitForEvents();
  if (joined) testApp.store.dispatch(success('slow', joined, args));
  expect(getOwnSubscription(championshipId)).toBeUndefined();
});

test('outdated responses don’t undo events that arrived during the request', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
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
    const meta = {request: {id: 'slow', args: ids}};
    const [requestAction, responseAction] = [
      {type: request.type, meta},
      {type: success.type, payload: response, meta},
    ];
    const eventAction = {type: event.dataActionType, payload: message};
    const getEntitiesAfter = (...actions: UnknownAction[]) =>
      (selectDomain(actions.reduce(rootReducer, state())) as EntitiesState).entities;
    expect([success.type, getEntitiesAfter(requestAction, eventAction, responseAction)]).toEqual([
      success.type,
      getEntitiesAfter(eventAction),
    ]);
    // A response isn't outdated if its request started after the event.
    expect([success.type, getEntitiesAfter(eventAction, requestAction, responseAction)]).toEqual([
      success.type,
      getEntitiesAfter(requestAction, responseAction),
    ]);
    expect(getEntitiesAfter(eventAction)).not.toEqual(
      getEntitiesAfter(requestAction, responseAction),
    );
  }
});

test('late events and responses don’t restore an ended proposal or replace the next', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const by = {championshipId: 'c'};
  const push = ({dataActionType: type}: {dataActionType: string}, entity: object) => ({
    type,
    payload: {entity: {...by, ...entity}},
  });
  const proposed = push(app.championshipJoinQueueMatchProposal, {id: 'q'});
  const answered = (id: string) => push(app.championshipJoinQueueMatchMemberReplied, {id});
  const outcome = (named = {}) => push(app.championshipJoinQueueMatchReplied, named);
  const {request, success} = app.getChampionshipJoinQueueMatch;
  const args = {...by, queueMatchId: 'q'};
  const lateActions = [answered('q'), proposed, success('read', {...by, id: 'q'}, args)];
  const getProposalIdAfter = (...actions: UnknownAction[]) =>
    [request('read', args), ...actions].reduce<RootState>(rootReducer, state())
      .championshipJoinQueueMatches.entities.c?.id;
  for (const endActions of [
    [proposed, outcome()],
    [proposed, outcome({id: 'q'})],
    [outcome({id: 'q'})],
    [proposed, app.proposalEnded(by), outcome()],
  ]) {
    expect(getProposalIdAfter(...endActions, ...lateActions)).toBeUndefined();
    expect(getProposalIdAfter(...endActions, answered('next'), ...lateActions)).toBe('next');
  }
  // A late outcome without an ID seems to end the next proposal, until a request shows that this
  // proposal still exists.
  const readAgain = [request('read', args), success('read', {...by, id: 'q'}, args)];
  expect(
    getProposalIdAfter(answered('last'), proposed, outcome(), ...readAgain, answered('q')),
  ).toBe('q');
});

test('a partial event keeps the stored fields and triggers a refetch', async () => {
  const {id: championshipId, entries} = findTournament('Campus Series');
  const {world} = testApp.sandbox;
  const {emit} = world;
  world.emit = (channel, event, message) => {
    const {entity, registration} = message as Record<string, Record<string, unknown>>;
    const {id, championship, subscription} = {...entity} as {
      [field: string]: unknown;
      subscription?: Subscription;
    };
    const short = subscription
      ? {subscription: {id: subscription.id}, championship: subscription.championship}
      : {id, championship, roster: null};
    emit.call(
      world,
      channel,
      event,
      registration ? {registration: {id: registration.id}} : entity ? {entity: short} : message,
    );
  };
  await joinSolo(championshipId);
  const joinedStates: boolean[] = [];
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
  await testApp.waitForState(() => getOwnSubscription(championshipId)?.roster?.includes(jun.id));
  await testApp.waitForState(() => players()?.includes(jun.id));
  unsubscribe();
  expect(joinedStates).not.toContain(false);

  entry.leader = jun.id;
  entries.removePlayer(entry, jun, userId);
  await testApp.waitForState(() => !getOwnSubscription(championshipId));
  // The player is added to a team that is no longer in the store.
  entries.addPlayer(entry, world.demoPlayer);
  await testApp.waitForState(() => getOwnSubscription(championshipId)?.leader === jun.id);
  entries.removePlayer(entry, jun, userId);
  await testApp.waitForState(() => !getOwnSubscription(championshipId));
  world.emit = emit;
});

test('loads the registration of an easy join if the event lacks it', async () => {
  const {id: championshipId, entries} = findTournament('Early Birds');
  const {world} = testApp.sandbox;
  const emit = world.emit.bind(world);
  const emitSpy = jest.spyOn(world, 'emit').mockImplementation((channel, event, message) => {
    const {entity, registration} = message as {entity?: Subscription; registration?: object};
    if (!registration) emit(channel, event, {entity: {...entity, registration: undefined}});
  });
  const registration = () => getOwnSubscription(championshipId)?.registration?.id;
  await dispatch(app.getChampionship({championshipId}));
  // The player joins on another phone.
  const entry = entries.join(world.demoPlayer, userId);
  await testApp.waitForState(registration);
  const joined = getOwnSubscription(championshipId) as Subscription;
  entries.leave(entry, world.demoPlayer);
  await testApp.waitForState(() => !getOwnSubscription(championshipId));
  emitSpy.mockRestore();

  // The event may arrive before the response.
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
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
    expect(championshipSubscriptions.entities[joined.id]).toEqual(joined);
  }
});

test('a premade team joins, leaves, and replaces a temporary team', async () => {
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
  await dispatch(app.updateSubscriptionV2({championshipId, subscriptionId, changes: team}));
  await waitForEvents();
  expect(getOwnSubscription(championshipId)).toMatchObject({
    status: 'registered',
    team: {id: teamId, status: 'STABLE'},
  });
});

test('stops watching a join queue after the player leaves, and shows no toast', async () => {
  const {id: championshipId, queue, entries} = findTournament('Lone Wolves');
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  await testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length);
  const queueEntryId = state().championshipJoinQueueEntries.entities[championshipId]?.id ?? '';
  await dispatch(app.leaveChampionshipJoinQueue({championshipId, queueEntryId}));
  await testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length === 0);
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
  entries.removePlayer(team, testApp.sandbox.world.demoPlayer, userId);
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
  await joinSolo(findTournament(name).id);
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
  testApp.store.dispatch(app.getChampionship.request('slow', args));
  const changes = JSON.parse(
    '{"joinChecks": {"whitelistGeoCountries": ["BR"], "__proto__": {"bad": 1}}}',
  );
  tournament.emit('championshipUpdated', {entity: {id: tournament.id, ...changes}});
  await waitForEvents();
  const {joinChecks} = state().championship.entities[tournament.id] ?? {};
  expect(joinChecks).toMatchObject({checkGame: true, whitelistGeoCountries: ['BR']});
  expect(joinChecks).not.toHaveProperty('bad');
  // An outdated response doesn't undo changes from events, but still updates other fields.
  testApp.store.dispatch({
    type: app.championshipParticipantsUpdated.dataActionType,
    payload: {entity: {championshipId: tournament.id, participants: {total: 77}}},
  });
  testApp.store.dispatch(app.getChampionship.success('slow', {...read, name: 'Copa'}, args));
  expect(state().championship.entities[tournament.id]?.joinChecks).toEqual(joinChecks);
  expect(state().championship.entities[tournament.id]).toMatchObject({
    name: 'Copa',
    currentSubscriptions: 77,
  });
  // The first response may also be older than an event.
  const first = {championshipId: 'first'};
  testApp.store.dispatch(app.getChampionship.request('first', first));
  testApp.store.dispatch({
    type: app.championshipUpdated.dataActionType,
    payload: {entity: {id: 'first', status: 'started'}},
  });
  testApp.store.dispatch(
    app.getChampionship.success('first', {...read, id: 'first', status: 'checkin'}, first),
  );
  expect(state().championship.entities.first).toMatchObject({name: read.name, status: 'started'});

  await dispatch(app.getChampionship({championshipId: '../../users?x'}));
  expect(testApp.sandbox.control.requests.map(({path}) => path)).toContain(
    '/championships/v1/championship/..%2F..%2Fusers%3Fx',
  );
});

test('reducers don’t throw on invalid responses and events', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const {CURRENT_USER_EVENTS} =
    require('#/app/CurrentUserSocket') as typeof import('#/app/CurrentUserSocket');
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
  testApp.sandbox.world.tournaments.completeAppSteps(screening?.spaceId ?? '', userId);
  testApp.sandbox.world.demoPlayer.platforms.steam = {};
  testApp.sandbox.control.addFault({path: '/screening', status: 403});
  await dispatch(app.refreshUserScreeningProgress({screeningId, userId}));
  expect(progress()).toBeDefined();
  await dispatch(app.refreshUserScreeningProgress({screeningId, userId}));
  await dispatch(app.completeChampionshipScreening({screeningId, userId}));
  await testApp.waitForState(() => progress()?.completed && status() === 'PLAYER_READY');
});

test('players can join a classic tournament before they complete its screening', async () => {
  const {id} = findTournament('Pit Stop Trials');
  await joinSolo(id);
  expect(getOwnSubscription(id)?.screeningsCompleted).toEqual([]);
});

test('an outdated list of memberships doesn’t restore a team that the player left', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const {request, success} = app.getUserChampionshipMemberships;
  const listed = {id: 'm', user: {id: userId}, championship: {id: 'c'}, teamId: 't'};
  const requestAction = request('slow', {userId});
  const responseAction = success('slow', {items: [listed]}, {userId});
  const left = {
    type: app.championshipLeft.dataActionType,
    payload: {entity: {id: 'e', championship: {id: 'c'}}},
    meta: {userId},
  };
  const teamAfter = (...actions: UnknownAction[]) =>
    actions.reduce<RootState>(rootReducer, state()).championshipMemberships_next.entities[
      `c|${userId}`
    ]?.teamId;
  expect([
    teamAfter(requestAction, left, responseAction),
    teamAfter(left, requestAction, responseAction),
  ]).toEqual([undefined, 't']);
});

test('clears the player’s team in tournaments that a complete list no longer contains', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const {success} = app.getUserChampionshipMemberships;
  const championshipStatus = 'inProgress' as const;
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
  const joinedAfter = (...lists: UnknownAction[]) =>
    Object.values(
      lists.reduce<RootState>(rootReducer, state()).championshipMemberships_next.entities,
    ).flatMap(({championship, teamId}) =>
      teamId && championship.game === 'g' ? championship.id : [],
    );
  const both = list(['a', 'b']);
  expect(joinedAfter(both, list(['a']))).toEqual(['a']);
  // Another game's list or a single page doesn't show that the other tournaments are over.
  expect(joinedAfter(both, list([], {games: 'h'}))).toEqual(['a', 'b']);
  expect(joinedAfter(both, list(['a'], {limit: 1}))).toEqual(['a', 'b']);
});

test('loads more results after a page with an invalid placement', async () => {
  const page = {championshipId: 'any', offset: 0, limit: 2};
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
  const names = (groups?: {placements: {name?: string | null}[]}[]) =>
    groups?.map(({placements}) => placements.map(({name}) => name).sort());
  const getStoredNames = () => names(state().championshipResults.entities[championshipId]);

  await page(80);
  tournament.advance();
  await page(0);
  while (tournament.status === 'started') tournament.advance();
  await page(40);
  await page(120);
  await waitForEvents();
  const before = getStoredNames();
  expect(before?.flat()).toHaveLength(128);

  testApp.sandbox.control.realtime.dropConnections();
  tournament.play?.swapFirstTwo();
  await page(0);
  expect(getStoredNames()).toEqual(names(tournament.play?.getResults()));
  expect(getStoredNames()?.[0]).toEqual(before?.[1]);
  await waitForEvents();
});

test('only complete results remove disqualified participants, not single pages', () => {
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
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
  const pages = [page(0, 'AB'), page(2, 'CD'), page(0, 'AC')];
  expect([getIdsAfter(...pages), getIdsAfter(...pages, whole)]).toEqual(['A,B,C,D', 'A,C,D']);
});

test('keeps a queue entry and a proposal that arrive before the response to the join', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: NEVER});
  const {request, success} = app.joinChampionshipQueue;
  const args = {championshipId, userIds: [userId]};
  const read = app.getChampionshipJoinQueueEntry;
  const previousActionCount = testApp.actions.length;
  const isDone =
    ({type}: {type: string}) =>
    () =>
      testApp.actions.slice(previousActionCount).some(action => action.type === type);

  testApp.store.dispatch(request('join', args));
  // Suppress the event for the join, so that the proposal is the first event from this queue.
  jest.spyOn(testApp.sandbox.world, 'emitToPlayer').mockReturnValueOnce(undefined);
  queue?.join(userId);
  const place = {...queue?.getEntry(userId)} as JoinQueueEntry;
  testApp.sandbox.control.addFault({path: '/championships', delay: 500});
  queue?.proposeTeams();
  await testApp.waitForState(isDone(read.request));
  testApp.store.dispatch(success('join', place, args));
  await testApp.waitForState(isDone(read.success));
  await waitForEvents();
  expect(isDone(app.proposalEnded)()).toBe(false);
  expect(state().championshipJoinQueueMatches.entities).toHaveProperty([championshipId]);
  queue?.leave(userId);
  await testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length === 0);

  // The response with the queue entry may also arrive before the response to the join, or may have
  // been created before the join.
  const {rootReducer} = require('#/app/rootReducer') as typeof import('#/app/rootReducer');
  const byUser = {championshipId, userId};
  const [joining, joined] = [request('join', args), success('join', place, args)];
  const reading = read.request('read', byUser);
  const proposed = read.success('read', {...place, queueMatchId: 'q'}, byUser);
  const none = read.failure('read', new NotFoundError(), byUser);
  const getEntryAfter = (...actions: UnknownAction[]) =>
    actions.reduce<RootState>(rootReducer, state()).championshipJoinQueueEntries.entities[
      championshipId
    ];
  expect(getEntryAfter(joining, reading, proposed, joined)).toMatchObject({queueMatchId: 'q'});
  expect(getEntryAfter(joining, reading, joined, proposed)).toMatchObject({queueMatchId: 'q'});
  expect(getEntryAfter(joining, reading, joined, none)).toEqual(place);
  expect(getEntryAfter(reading, joining, joined, none)).toEqual(place);
  expect(getEntryAfter(joining, joined, reading, none)).toBeUndefined();
  const nameless = {championshipId} as JoinQueueEntry;
  expect(getEntryAfter(joining, success('join', nameless, args))).toEqual(nameless);
  expect(getEntryAfter(joining, reading, success('join', nameless, args), none)).toEqual(nameless);
});

test('a missed deadline removes the player from the queue, but a failed request doesn’t', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  const entry = () => state().championshipJoinQueueEntries.entities[championshipId];
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: 300});
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  await waitForEvents();
  await waitForQueueRequests();
  testApp.sandbox.control.addFault({path: '/championships', status: 403});
  await dispatch(app.getChampionshipJoinQueueEntry({championshipId, userId}));
  expect(entry()).toBeDefined();

  // If a request hangs, it is sent again after a few seconds, and the first response counts.
  testApp.sandbox.control.addFault({method: 'PUT', path: '/championships', delay: 20_000});
  const requestedAt = Date.now();
  await dispatch(app.acceptChampionshipJoinQueueMatch({championshipId, queueMatchId: 'any'}));
  expect(Date.now() - requestedAt).toBeLessThan(10_000);

  queue?.proposeTeams();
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
    const {id: championshipId, queue} = findTournament('Lone Wolves');
    const {openToast} =
      require('#/core/feedback/toasts') as typeof import('#/core/feedback/toasts');
    Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: 30_000});
    await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
    await waitForQueueRequests();
    queue?.proposeTeams();
    await testApp.waitForState(() => state().championshipJoinQueueMatches.entities[championshipId]);
    const previousActionCount = testApp.actions.length;
    const queueEntryId = state().championshipJoinQueueEntries.entities[championshipId]?.id ?? '';
    if (how === 'leaves the queue')
      await dispatch(app.leaveChampionshipJoinQueue({championshipId, queueEntryId}));
    else queue?.leave(userId);
    await testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length === 0);
    const toasts = testApp.actions
      .slice(previousActionCount)
      .filter(({type}) => type === openToast.type);
    expect(toasts).toMatchObject([{payload: {sharedMessage: 'playerDidNotAccept'}}]);
  },
);

test.each([
  ['misses the deadline', 'after the toast'],
  ['misses the deadline', 'while the subscription is fetched'],
  ['gets a team', 'after the toast'],
  ['gets a team', 'while the subscription is fetched'],
])('notifies a player who %s only once if the events arrive %s', async (how, when) => {
  const isJoined = how === 'gets a team';
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  const {control, world} = testApp.sandbox;
  const {openToast} = require('#/core/feedback/toasts') as typeof import('#/core/feedback/toasts');
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: isJoined ? NEVER : 300});
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  await waitForQueueRequests();
  const previousActionCount = testApp.actions.length;
  const getNewActions = (type: string) =>
    testApp.actions.slice(previousActionCount).filter(action => action.type === type);

  const emitOutcome = delayOutcomeEvent('championshipQueueLeft');
  const path = `/championships/v1/championship/${championshipId}/subscription/user`;
  control.addFault({path, status: isJoined ? undefined : 404, delay: 500});
  queue?.proposeTeams();
  const proposals = () => state().championshipJoinQueueMatches.entities;
  await testApp.waitForState(() => proposals()[championshipId]);
  const entity = proposals()[championshipId];
  if (isJoined) {
    queue?.answerForOthers(userId, true);
    queue?.accept(entity?.id ?? '', userId);
  }
  const sign =
    when === 'after the toast' ? openToast : app.getChampionshipSubscriptionsByUser.request;
  await testApp.waitForState(() => getNewActions(sign.type).length);
  const pushAnswer = () =>
    world.emitToPlayer(userId, 'championshipQueueMatchUserReplied', {entity});
  pushAnswer();
  emitOutcome();
  pushAnswer();
  await waitForEvents();
  await testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length === 0);
  await testApp.waitForState(() => !isJoined || getOwnSubscription(championshipId));
  expect(getNewActions(openToast.type)).toMatchObject([
    {payload: {sharedMessage: isJoined ? 'joined' : 'youDidNotAcceptInTime'}},
  ]);
  const {id: teamId} = getOwnSubscription(championshipId)?.team ?? {};
  if (teamId) await dispatch(app.removeSubscription({championshipId, teamId}));
});

test.each([
  ['misses the deadline', 'youDidNotAcceptInTime'],
  ['stays queued because another player declined', 'anotherPlayerDidNotAccept'],
])('notifies a player who %s even if the outcome event is lost', async (how, sharedMessage) => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  const {openToast} = require('#/core/feedback/toasts') as typeof import('#/core/feedback/toasts');
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: 2000});
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  await waitForQueueRequests();
  const previousActionCount = testApp.actions.length;
  const getNewActions = (type: string) =>
    testApp.actions.slice(previousActionCount).filter(action => action.type === type);
  delayOutcomeEvent();
  queue?.proposeTeams();
  if (how !== 'misses the deadline') queue?.answerForOthers(userId, false);
  await testApp.waitForState(() => getNewActions(openToast.type).length, 12_000);
  expect(getNewActions(openToast.type)).toMatchObject([{payload: {sharedMessage}}]);
  // The tournament's screen uses the same requests, and must not show these two as loading.
  const backgroundRequest = {meta: {request: {isBackground: true}}};
  expect(getNewActions(app.getChampionshipJoinQueueEntry.request.type)).toMatchObject([
    backgroundRequest,
    backgroundRequest,
  ]);
  queue?.leave(userId);
  await testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length === 0);
});

test('notifies a player only once if the next team is proposed during the request', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  const {openToast} = require('#/core/feedback/toasts') as typeof import('#/core/feedback/toasts');
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: NEVER});
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  await waitForQueueRequests();
  const previousActionCount = testApp.actions.length;
  const getNewActions = (type: string) =>
    testApp.actions.slice(previousActionCount).filter(action => action.type === type);
  const emitOutcome = delayOutcomeEvent('championshipQueueLeft');
  const path = `/championships/v1/championship/${championshipId}/subscription/user`;
  testApp.sandbox.control.addFault({path, delay: 1000});
  queue?.proposeTeams();
  await testApp.waitForState(() => state().championshipJoinQueueMatches.entities[championshipId]);
  queue?.answerForOthers(userId, false);
  const {request, failure} = app.getChampionshipSubscriptionsByUser;
  await testApp.waitForState(() => getNewActions(request.type).length);
  emitOutcome();
  queue?.proposeTeams();
  await testApp.waitForState(() => getNewActions(failure.type).length);
  await waitForEvents();
  expect(getNewActions(openToast.type)).toMatchObject([
    {payload: {sharedMessage: 'anotherPlayerDidNotAccept'}},
  ]);
  queue?.leave(userId);
  await testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length === 0);
});

test('keeps the next proposal if the outcome event of the previous one is lost', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  const {openToast} = require('#/core/feedback/toasts') as typeof import('#/core/feedback/toasts');
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: NEVER});
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  await waitForQueueRequests();
  const previousActionCount = testApp.actions.length;
  const getNewActions = (type: string) =>
    testApp.actions.slice(previousActionCount).filter(action => action.type === type);
  delayOutcomeEvent();
  const path = `/championships/v1/championship/${championshipId}/subscription/user`;
  testApp.sandbox.control.addFault({path, delay: 1500});
  queue?.proposeTeams();
  await testApp.waitForState(() => state().championshipJoinQueueMatches.entities[championshipId]);
  queue?.answerForOthers(userId, false);
  queue?.proposeTeams();
  await testApp.waitForState(
    () => getNewActions(app.getChampionshipSubscriptionsByUser.failure.type).length,
  );
  await waitForEvents();
  expect(getNewActions(openToast.type)).toMatchObject([
    {payload: {sharedMessage: 'anotherPlayerDidNotAccept'}},
  ]);
  expect(getNewActions(app.proposalEnded.type)).toEqual([]);
  queue?.leave(userId);
  await testApp.waitForState(({awaitedJoinQueues}) => awaitedJoinQueues.entity.length === 0);
});

test('notifies a player of a missed deadline even without a realtime connection', async () => {
  const {id: championshipId, queue} = findTournament('Lone Wolves');
  const {openToast} = require('#/core/feedback/toasts') as typeof import('#/core/feedback/toasts');
  const {appStateActive} =
    require('#/core/device/appState') as typeof import('#/core/device/appState');
  const {realtime} = testApp.sandbox.control;
  Object.assign(queue?.delays ?? {}, {wave: NEVER, accept: 1, answer: 2000});
  realtime.dropConnections(NEVER);
  const previousActionCount = testApp.actions.length;
  await dispatch(app.joinChampionshipQueue({championshipId, userIds: [userId]}));
  queue?.proposeTeams();
  const isAsked = () => state().championshipJoinQueueMatches.entities[championshipId];
  for (const isReached of [isAsked, () => !isAsked()]) {
    testApp.store.dispatch(appStateActive());
    await testApp.waitForState(isReached);
  }
  testApp.store.dispatch(appStateActive());
  await testApp.waitForState(() =>
    testApp.actions.slice(previousActionCount).some(({type}) => type === openToast.type),
  );
  realtime.dropConnections();
  expect(getToastMessage()).toBe('youDidNotAcceptInTime');
});

test('removes an expired proposal that is only known from a member’s reply', async () => {
  const {id: championshipId} = findTournament('Lone Wolves');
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
  push(app.championshipJoinQueueMatchMemberReplied, {
    usersResponse: {b: true},
    queueMatchTimeOut: null,
  });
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
  const early = dispatch(app.getChampionshipSubscriptionsByUser({championshipId, userId}));
  await Promise.resolve();
  const entity = {championshipId, matchAccepted: true};
  testApp.store.dispatch({
    type: app.championshipJoinQueueMatchReplied.dataActionType,
    payload: {entity},
  });
  await early;
  await testApp.waitForState(() => getOwnSubscription(championshipId));
  await dispatch(
    app.removeSubscription({
      championshipId,
      teamId: getOwnSubscription(championshipId)?.team?.id ?? '',
    }),
  );
});

test('every sandbox tournament can be finished and responds to all requests', async () => {
  const {world, url} = testApp.sandbox;
  const headers = {Authorization: `Bearer ${world.logins.issueTokens(userId).access_token}`};
  const get = async (path: string) => {
    const response = await fetch(url + path, {headers});
    expect([path, response.status]).toEqual([path, 200]);
    return ((await response.json()) as {payload: unknown}).payload;
  };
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
    while (tournament.status !== 'finished') tournament.advance();
    const placed = tournament.play?.placementGroups ?? [];
    expect([
      seed.name,
      placed[0]?.left,
      new Set(placed.flatMap(({entries}) => entries)).size,
    ]).toEqual([seed.name, 1, seed.joined]);
  }
});
