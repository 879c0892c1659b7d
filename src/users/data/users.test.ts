/*
 * Runs user, friend, block and follow requests against a sandbox server and checks what reaches
 * the store. All tests share one signed-in app and one sandbox world, so each starts from what the
 * previous one left behind, and their order matters. Tests change the world directly to act as
 * another player or another device. The resulting events reach the store asynchronously, which is
 * why many checks wait for a state instead of reading it once.
 */
import {inspect} from 'node:util';
import type {UnknownAction} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {getPlayerId} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../../tests/testApp';

const ME = getPlayerId('demo');
const OONA = getPlayerId('Oona');

let testApp: TestApp;
/**
 * The `typeof import` casts in `load` exist only for the compiler, so they give `app` its types
 * without loading a module early.
 */
let app: ReturnType<typeof load>;

/** Loads modules that read the sandbox's address on import, so call this after `startTestApp()`. */
const load = () => ({
  ...(require('./user/requests') as typeof import('./user/requests')),
  ...(require('./user/legacyRequests') as typeof import('./user/legacyRequests')),
  ...(require('./user/selectors') as typeof import('./user/selectors')),
  ...(require('./friendRequests/requests') as typeof import('./friendRequests/requests')),
  ...(require('./friendRequests/events') as typeof import('./friendRequests/events')),
  ...(require('./blocks/requests') as typeof import('./blocks/requests')),
  ...(require('./blocks/selectors') as typeof import('./blocks/selectors')),
  ...(require('./followship/requests') as typeof import('./followship/requests')),
  ...(require('./summaries/getMissingUserSummaries') as typeof import('./summaries/getMissingUserSummaries')),
  ...(require('#/chat/state/vCards/actions') as typeof import('#/chat/state/vCards/actions')),
  ...(require('#/auth/session/actions') as typeof import('#/auth/session/actions')),
  api: require('./user/api') as typeof import('./user/api'),
});

/**
 * The cast lets tests dispatch thunks and plain actions alike, and `async` makes both awaitable.
 */
const run = async (thunk: unknown) => testApp.store.dispatch(thunk as UnknownAction);
/**
 * Reads the store anew on each call, so call it again after a dispatch instead of keeping the
 * result.
 */
const state = (): RootState => testApp.store.getState();
/**
 * Compares the path as it was sent, with escapes such as `%2F` still in it.
 */
const callsTo = (path: string) =>
  testApp.sandbox.control.requests.filter(call => call.path === path);

// The order matters: the server starts first, then the modules load, then the session arrives, and
// only then are the events subscribed to.
beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  app = load();
  await testApp.waitForState(({session}) => session);
  const {world} = testApp.sandbox;
  // The sandbox answers for players who aren't signed in. Sign Oona in, so that only the test
  // answers for her.
  world.logins.issueTokens(OONA);
  for (const event of [
    app.friendRequestReceived,
    app.friendRequestsUpdate,
    app.friendshipRequestAccepted,
  ]) {
    // Dispatching an event's action with `subscribe: true` subscribes to it for this player.
    // Without this, the friend events emitted below wouldn't reach the store.
    await run(event({userId: ME}, {id: 'test', subscribe: true}));
  }
  await testApp.waitForState(({friendRequestsCount}) => {
    // The event is emitted inside the check, so it is repeated until one arrives. A single event
    // could be sent before the subscription is ready. The count is 3 because the demo player
    // starts with 3 open requests, and later tests build on this number.
    world.emitToPlayer(ME, 'friendship_request_updated', {count: 3});
    return friendRequestsCount.entity === 3;
  });
});

describe('friends', () => {
  // Looks the players up in the sandbox, so that a test can act for Oona and compare the store
  // with the server's data.
  const players = () => {
    const {world} = testApp.sandbox;
    return {friendships: world.friendships, me: world.getPlayer(ME), oona: world.getPlayer(OONA)};
  };

  test('handles a rejected request, an accepted request and the end of the friendship', async () => {
    const {friendships, me, oona} = players();
    const sendRequest = () => run(app.createFriendRequest({currentUserId: ME, userIds: [OONA]}));
    // Oona must be stored first, because friend events only change users who are already in the
    // store. Otherwise `selectIsFriendsWith` would stay false below.
    await run(app.getUserById({userId: OONA}));
    await sendRequest();
    expect(state().session?.pending_friendship).toEqual([OONA]);
    // Oona answers on the server, where `false` rejects and `true` accepts. The returned ID shows
    // that the request had arrived there.
    expect(friendships.answerRequests(oona, [ME], false)).toEqual([ME]);
    await sendRequest();
    expect(friendships.answerRequests(oona, [ME], true)).toEqual([ME]);
    await testApp.waitForState(({session}) => session?.friends_ids.includes(OONA));
    // Reads Oona's stored record, which the event has extended, and not the session that was
    // checked just before.
    expect(app.selectIsFriendsWith(state(), {userId: OONA, otherUserId: ME})).toBe(true);

    // The response to a friend request can arrive after the event that the request was accepted.
    const args = {currentUserId: ME, userIds: [OONA]};
    // Dispatches the success action by hand to imitate a late response. Oona is a friend by now,
    // so she must not become pending again.
    await run(app.createFriendRequest.success('late', {users: [OONA]}, args));
    expect(state().session?.pending_friendship).toEqual([]);

    // Stores a presence for Oona, so that its removal can be seen below.
    await run(app.presencesAction({[OONA]: true}));
    await run(app.removeFriendRequest({userId: ME, friendId: OONA}));
    await testApp.waitForState(({session}) => !session?.friends_ids.includes(OONA));
    // The server no longer reports Oona's presence, so the stored one would become outdated.
    expect(state().chatPresences).not.toHaveProperty(OONA);
    // Compares with the server's list, to show that the friendship ended there as well.
    expect(me.friends).not.toContain(OONA);
  });

  test('lists and counts a received request until it is answered', async () => {
    const {friendships, me, oona} = players();
    // The check of `friendsIds` at the end needs Oona's record in the store.
    await run(app.getUserById({userId: OONA}));
    // Rejecting comes first, because the two are friends once the request is accepted.
    for (const answer of [app.rejectFriendRequests, app.acceptFriendRequests]) {
      friendships.sendRequest(oona, me);
      // Oona's request is added to the 3 open ones, and either answer brings the count back to 3.
      await testApp.waitForState(({friendRequestsCount}) => friendRequestsCount.entity === 4);
      expect(state().friendRequests.entities[OONA]?.user.nickname).toBe('Oona');
      expect(state().session?.pending_friend_requests).toContain(OONA);

      // No wait follows, so the count, the list and the session must be right as soon as the
      // answer resolves.
      await run(answer({userId: ME, requestIds: [OONA]}));
      expect(state().friendRequestsCount.entity).toBe(3);
      expect(state().friendRequests.entities[OONA]).toBeUndefined();
      expect(state().session?.pending_friend_requests).not.toContain(OONA);
      expect(state().session?.friends_ids.includes(OONA)).toBe(answer === app.acceptFriendRequests);
    }
    // The acceptance can reach the slice both as a response and as an event, and must still add
    // the ID just once.
    expect(state().users.entities[OONA]?.friendsIds?.filter(id => id === ME)).toHaveLength(1);
  });

  test('settles both requests if two players have sent each other one', async () => {
    const {friendships, me, oona} = players();
    friendships.removeFriendship(me, oona);
    // The friendship from the previous test was ended on the server only, so the session has to be
    // brought in line with it.
    await run(app.setAccount({friends_ids: [...me.friends]}));
    friendships.sendRequest(oona, me);
    await run(app.createFriendRequest({currentUserId: ME, userIds: [OONA]}));
    // Waits for Oona's own request to be counted, so that both requests are open when she answers.
    await testApp.waitForState(({friendRequestsCount}) => friendRequestsCount.entity === 4);
    // She accepts the demo player's request, and this must settle hers too, although nobody
    // answers it.
    friendships.answerRequests(oona, [ME], true);
    await testApp.waitForState(({session}) => session?.friends_ids.includes(OONA));
    expect(state().session?.pending_friendship).toEqual([]);
    expect(state().session?.pending_friend_requests).not.toContain(OONA);
    expect(state().friendRequests.entities[OONA]).toBeUndefined();
    await testApp.waitForState(({friendRequestsCount}) => friendRequestsCount.entity === 3);
  });

  test('loads the next requests once all listed ones are accepted', async () => {
    await fetch(`${testApp.sandbox.url}/sandbox/friends/ask-many`, {method: 'POST'});
    // The 25 new requests and the 3 older ones make 28.
    await testApp.waitForState(({friendRequestsCount}) => friendRequestsCount.entity === 28);
    await run(app.getFriendRequests({userId: ME, offset: 0, limit: 10}));
    const listed = () => Object.keys(state().friendRequests.entities);
    // The 25 new requests arrived as events. The 3 older ones are on a later page.
    expect(listed()).toHaveLength(25);
    await run(app.acceptFriendRequests({userId: ME, requestIds: listed()}));
    // Accepting the 25 listed requests leaves 28 - 25 = 3. The test doesn't ask for them, so the
    // app has to load them itself.
    await testApp.waitForState(() => listed().length === 3);
    expect(state().friendRequestsCount.entity).toBe(3);
  });

  test('removes requests that were answered on another device after the next answer', async () => {
    await fetch(`${testApp.sandbox.url}/sandbox/friends/ask-many`, {method: 'POST'});
    await testApp.waitForState(({friendRequestsCount}) => friendRequestsCount.entity === 28);
    // Three pages of 10 cover all 28 requests. `force` is needed because the previous test has
    // already loaded the first page.
    for (const offset of [0, 10, 20])
      await run(app.getFriendRequests({userId: ME, offset, limit: 10}, {force: true}));
    const {friendships, me} = players();
    // One request is answered in the app. Of the 27 others, `slice(3)` leaves out 3, so 24 are
    // rejected elsewhere and 28 - 24 - 1 = 3 remain.
    const [first = '', ...others] = me.pending_friend_requests.map(({user_id}) => user_id);
    // Suppresses the events, so that the app can't learn about the 24 rejections from them.
    const events = jest.spyOn(testApp.sandbox.world, 'emitToPlayer').mockReturnValue(undefined);
    friendships.answerRequests(me, others.slice(3), false);
    // Must come before the next answer, whose events should arrive again.
    events.mockRestore();
    await run(app.acceptFriendRequests({userId: ME, requestIds: [first]}));
    await testApp.waitForState(
      ({friendRequests}) => Object.keys(friendRequests.entities).length === 3,
    );
  });

  test('refetches the number of requests after an error and after an outdated response', async () => {
    const {control, world} = testApp.sandbox;
    const path = `/friend-requests/v1/users/${ME}/requests/count`;
    const count = (number: number) =>
      testApp.waitForState(({friendRequestsCount}) => friendRequestsCount.entity === number);
    // Sets a count that differs from the server's 3, so that a later 3 proves a new request.
    world.emitToPlayer(ME, 'friendship_request_updated', {count: 0});
    await count(0);
    // The forced request gets this error, so the 3 can only come from a further one.
    control.addFault({path, status: 403});
    await run(app.getFriendRequestsCount({userId: ME}, {force: true}));
    await count(3);

    // The delay leaves time for the event below to overtake the response.
    control.addFault({path, delay: 300});
    // Not awaited yet, because the event has to arrive while this request is under way.
    const answer = run(app.getFriendRequestsCount({userId: ME}, {force: true}));
    const requesting_user = {id: 'x', nickname: 'x'};
    // Raises the count from 3 to 4 in the app only. The server knows no request from `x`.
    world.emitToPlayer(ME, 'friendship_request_received', {created_at: '', requesting_user});
    await count(4);
    await answer;
    // The delayed response was requested before the event, so its 3 must not replace the 4. The
    // refetch that follows then brings the server's 3.
    expect(state().friendRequestsCount.entity).toBe(4);
    await count(3);
    // Removes the invented request of `x` from the store, so that it doesn't affect the next
    // tests.
    world.emitToPlayer(ME, 'friendship_request_updated', {rejected_users: [requesting_user]});
    await testApp.waitForState(({friendRequests}) => !friendRequests.entities.x);
  });

  test('reports no further pages once all requests are accepted', async () => {
    await fetch(`${testApp.sandbox.url}/sandbox/friends/ask-many`, {method: 'POST'});
    await testApp.waitForState(({friendRequestsCount}) => friendRequestsCount.entity === 28);
    const page = {userId: ME, offset: 0, limit: 10};
    await run(app.getFriendRequests(page, {force: true}));
    // This page is beyond the end of the list, so it doesn't show where the list ends.
    await run(app.getFriendRequests({...page, offset: 100}, {force: true}));
    // Derives the ID from the same arguments, in order to find the first page's record in the
    // store.
    const {requestId} = app.getFriendRequests.getRequestIdAndPagination(page);
    const hasMore = () => state().friendRequests.requests[requestId]?.pagination?.hasMore;
    // There are 28 requests and the page holds 10, so more follow. The page at offset 100 must not
    // have changed this.
    expect(hasMore()).toBe(true);
    // Takes the IDs from the server, so that the answer covers every open request and not only the
    // listed ones.
    const requestIds = players().me.pending_friend_requests.map(({user_id}) => user_id);
    await run(app.acceptFriendRequests({userId: ME, requestIds}));
    await testApp.waitForState(() => hasMore() === false);
  });
});

test('logs events that lack a user, and still handles the next event', async () => {
  const {world} = testApp.sandbox;
  // Replaces the logger's method, so that the reports can be counted.
  const reported = jest.spyOn(require('#/core/log/logger').default, 'error').mockImplementation();
  // Leaves out the number of requests, because the last event changes it on purpose.
  const getStoredData = ({session, users, friendRequests}: RootState) => [
    session,
    users.entities,
    friendRequests.entities,
  ];
  const before = getStoredData(state());
  // This event and the next two lack a requester, the users, and a user within the list. Each must
  // be reported once, which makes the 3 calls expected below.
  world.emitToPlayer(ME, 'friendship_request_received', {count: 1});
  world.emitToPlayer(ME, 'friendship_request_accepted', {});
  world.emitToPlayer(ME, 'friendship_request_updated', {accepted_users: [null]});
  // A valid event with a number that no other test uses. Once it is stored, the three events
  // before it have been handled and haven't stopped the listener.
  world.emitToPlayer(ME, 'friendship_request_updated', {count: 77});
  await testApp.waitForState(({friendRequestsCount}) => friendRequestsCount.entity === 77);
  expect(getStoredData(state())).toEqual(before);
  expect(reported).toHaveBeenCalledTimes(3);
  reported.mockRestore();
});

test('stores blocks and follows, and removes a block that was lifted on another device', async () => {
  const target = {userId: ME, entityId: getPlayerId('Saffi'), entityType: 'user'} as const;
  const list = {userId: ME, blockType: 'social'} as const;
  // `force` is needed because the same status is read twice, and the second time must show the
  // change on the server.
  const check = () =>
    run(
      app.getBlocksStatus({userId: ME, entities: {users: [target.entityId, OONA]}}, {force: true}),
    );
  await run(app.getBlocks({userId: ME, type: 'social', offset: 20, limit: 10}));
  await run(app.blockEntity({...target, ...list}));
  // The first request fails with a 503 and is retried, because reading the status changes nothing.
  testApp.sandbox.control.addFault({path: `/blocks/v1/users/${ME}/block-status`, status: 503});
  await check();
  expect(app.selectBlock(state(), target)?.blocked.name).toBe('Saffi');
  expect(app.selectGetBlockStatusForEntityRequest(state(), target)?.status).toBe('loaded');
  expect(app.selectBlocksIndexForUser(state(), list)).toHaveLength(4);

  // Lifts the block on the server only, as another device would, so the app has to notice it in
  // the next status.
  testApp.sandbox.world.blocks.remove(ME, target.entityId);
  await check();
  expect(app.selectIsEntityBlocked(state(), target)).toBe(false);
  const selectPage = app.createSelectResultPage();
  // Three of the four blocks are left. Pages count from 0 and hold 2 entries here, so page 1 has
  // only the third block.
  expect(selectPage(state(), {...list, pageSize: 2, page: 1})).toHaveLength(1);
  expect(selectPage(state(), {...list, pageSize: 2, page: 5})).toEqual([]);

  const id = target.entityId;
  await run(app.getFollowship({id}));
  for (const change of [app.followEntity, app.unfollowEntity, app.followEntity]) {
    // Sends the same change twice at once, like a double tap. It must count as one change.
    await Promise.all([run(change({userId: id})), run(change({userId: id}))]);
    expect(state().followship.entities[id]).toEqual({
      id,
      following: change === app.followEntity,
      followersCount: testApp.sandbox.world.follows.countFollowers(id),
    });
  }
  // One request loaded the state and each of the three changes sent one, which makes 4. Without
  // merging the duplicates, there would be 7.
  expect(callsTo(`/recommender/v1/followship/${id}`)).toHaveLength(4);
});

test('updates all copies of a saved account without losing data', async () => {
  // Kept for the comparison at the end, after both saves.
  const friends = state().session?.friends_ids;
  await run(app.getUserByNickname({nickname: 'demo'}));
  await run(app.getExtendingUserData({id: ME, type: 'user'}));
  await run(app.getMissingUserSummaries([ME]));
  // Before this save, the lines above load the full user, the number of posts and the summary, so
  // that there are several copies to update.
  await run(app.updateUser({userId: ME, userData: {country: 'se', postal_code: '11120'}}));

  // The session keeps the snake case key `skill_level`, while the selector below reads
  // `skillLevel` from the stored user.
  expect(state().session).toMatchObject({country: 'se', games: {cs2: {skill_level: 1}}});
  // `postsCount` came from a separate request, so it must survive the storing of the new record.
  expect(state().users.entities[ME]).toMatchObject({country: 'se', postsCount: 1});
  expect(app.selectGameSkillLevel(state(), {userId: ME, gameId: 'cs2'})).toBe(1);
  expect(state().userSummaries_next.entities[ME]?.country).toBe('se');
  await testApp.waitForState(({session}) => session?.postal_code === '11120');

  await run(app.updateUserRequest(ME, {settings: {language: 'fr'}}));
  await testApp.waitForState(({session}) => session?.settings?.language === 'fr');
  // If the list were empty, the next comparison couldn't show a loss.
  expect(friends?.length).toBeGreaterThan(0);
  expect(state().session?.friends_ids).toEqual(friends);
});

test("encodes nicknames, so that they can't change a request's path", async () => {
  // Without encoding, `/users/v1/nicknames/../sessions/me` would resolve to
  // `/users/v1/sessions/me`.
  await run(app.getUserByNickname({nickname: '../sessions/me'}));
  expect(callsTo('/users/v1/nicknames/..%2Fsessions%2Fme')).toHaveLength(1);
  const {data} = await app.api.getNicknameAvailability({nickname: 'oona'});
  expect(data).toEqual({nickname: 'oona', status: 'UNAVAILABLE'});
});

test('keeps correct and wrong passwords out of the store and all actions', async () => {
  const email = 'new@players.test';
  const [first, second] = ['road-password', 'second-password'];
  const changes = {
    updateUserEmail: (password: string) =>
      app.updateUserEmail({userId: ME, email, confirmEmail: email, password}),
    updateUserPassword: (oldPassword: string) =>
      app.updateUserPassword({
        userId: ME,
        oldPassword,
        newPassword: second,
        newPasswordConfirm: second,
      }),
    deleteUserV2: (password: string) => app.deleteUserV2({userId: ME, password}),
  };
  // The order of `changes` matters. The second entry replaces the first password, so the deletion
  // needs the second one, and it comes last because the other changes need the account.
  for (const [event, change] of Object.entries(changes)) {
    const right = event === 'deleteUserV2' ? second : first;
    // Each change fails once and then succeeds, so that errors and successful responses are both
    // searched.
    for (const password of ['wrong-password', right]) {
      await run(change(password));
      // The request's ID ends with the user's ID, so the second attempt uses the same record as
      // the first.
      const record = state().users.requests[`${event}/${ME}`];
      expect(record?.status).toBe(password === right ? 'loaded' : 'failed');
      // Unlike `JSON.stringify`, `inspect` also shows the hidden properties of errors.
      const seen = inspect([state(), testApp.actions], {depth: null, maxArrayLength: null});
      // With both limits set to null, `inspect` doesn't shorten deep objects or long arrays, where
      // a password could otherwise go unnoticed.
      expect(seen).not.toMatch(/(road|second|wrong)-password/);
    }
  }
});
