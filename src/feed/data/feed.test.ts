/*
 * Runs the feed's requests, reducers and selectors against a simulated service and checks that the
 * store agrees with it after failures, late responses and changes made elsewhere. The tests share
 * one app, store and simulated world, started once, so what one test leaves behind is there for
 * the next and their order matters. A typical step sends a request, waits until it is no longer
 * fetching and reads the store through selectors. Late responses are success actions dispatched a
 * second time. Direct changes to the world act as another device, because the store learns of them
 * only through a later request.
 */
import type {RootState} from '#/app/rootReducer';
import {setAccessToken} from '#/auth/tokens/actions';
import {appStateActive} from '#/core/device/appState';
import {withRequestId} from '#/core/legacyRequests/createApiModule';
import {saveOpenForms} from '#/core/memory/drafts';
import type {FeedItem} from '#sandbox/world/feed/item';
import {getPlayerId, ORGANIZERS, POSTS} from '#sandbox/world/story';
import {startTestApp, type TestApp} from '../../../tests/testApp';
import type {RequestActions} from './createRequestActions';
import {HOME_FEED_ID} from './ids';
import {normalizePost} from './normalize';
import type {NewComment} from './types';

const ME = {id: getPlayerId('demo'), type: 'user'};
/**
 * The id of a feed joins the id and the type of its profile: a user with the id 7 has the feed
 * 7_user, an organizer with the id 7 has 7_organizer.
 */
const MY_FEED = {feedId: `${ME.id}_user`};
const HOME = {feedId: HOME_FEED_ID};
const postId = POSTS.clutch.id;
const createContent = (body: string) => ({body, mentions: [], references: []});

/** Loads the modules after `startTestApp`, because the REST client reads its base URL on import. */
const load = () => ({
  api: require('./api') as typeof import('./api'),
  ...(require('#/auth/session/actions') as typeof import('#/auth/session/actions')),
  ...(require('./createRepostAction') as typeof import('./createRepostAction')),
  ...(require('./selectors') as typeof import('./selectors')),
  ...(require('./sendPost') as typeof import('./sendPost')),
  ...(require('./socialActions') as typeof import('./socialActions')),
  ...(require('./unsentPosts') as typeof import('./unsentPosts')),
});

/**
 * Both variables are set in beforeAll, so tests and helpers can use them when they run, but not
 * while the tests are being declared.
 */
let app: ReturnType<typeof load>;
let testApp: TestApp;
const state = (): RootState => testApp.store.getState();
/**
 * Skips undefined, which createRepostAction returns without a user, and passes on the store's
 * result so that tests can await actions such as blockEntity.
 */
const dispatch = (action: unknown) => action && testApp.store.dispatch(action as never);

/**
 * Uses the same request id for each call, so one call must finish before the next starts. A failed
 * request also ends the wait without an error, which lets tests with faults go on and check the
 * state themselves.
 */
async function send<A extends unknown[], P>(family: RequestActions<A, P>, ...args: A) {
  dispatch(withRequestId(family.request)('test', ...args));
  await testApp.waitForState(({requests}) => !requests.test?.isFetching);
}

/** Sends a request and returns a function that simulates a late copy of its response. */
async function sendAndCaptureResponse<A extends unknown[], P>(
  family: RequestActions<A, P>,
  ...args: A
) {
  // A separate id keeps the captured request apart from those of send. The wait below compares
  // with false, so a missing entry doesn't count as finished.
  const requestId = `slow ${family.REQUEST}`;
  dispatch(withRequestId(family.request)(requestId, ...args));
  await testApp.waitForState(({requests}) => requests[requestId]?.isFetching === false);
  // Takes the newest success action of this type. Dispatching the same object again repeats its
  // metadata, including the request id under which the start of the request was recorded.
  const response = testApp.actions.filter(({type}) => type === family.SUCCESS).at(-1);
  return () => dispatch(response);
}

// The order matters: the modules are loaded once the app has started, and the session and the
// right to post must be in the store before a test creates posts. The last request stores the post
// that many tests work with.
beforeAll(async () => {
  testApp = await startTestApp({isSignedIn: true});
  app = load();
  testApp.sandbox.world.feed.replyDelay = undefined;
  await testApp.waitForState(now => now.session && app.selectCanPost(now));
  await send(app.fetchPost, postId);
});

test('loads the home feed to its end without duplicates, and starts again after a refresh', async () => {
  const {feed, demoPlayer} = testApp.sandbox.world;
  const ids = () => app.selectSortedFeedPostIds(state(), HOME) ?? [];
  await send(app.fetchPosts, {});
  while (app.selectFeedHasMorePosts(state(), HOME)) {
    const last = {...HOME, postId: ids().at(-1)};
    // Continues after the last listed post: if its last interaction was at T, the offset is [lt]T.
    // The loop ends when the store reports no more posts.
    const offset = `[lt]${app.selectPostInteractionLastInteractedAt(state(), last)}`;
    await send(app.fetchPosts, {offset});
  }
  // Comparing the complete lists in order reveals duplicates, gaps and wrong sorting at once. The
  // length check makes sure that the feed needed more than one page, since the first holds 20
  // posts.
  expect(ids()).toEqual(feed.getEntries(demoPlayer).map(({item}) => item.id));
  expect(ids().length).toBeGreaterThan(200);
  expect(Object.keys(state().posts.pinnedPosts)).toEqual([`${ORGANIZERS.zelvan.id}_organizer`]);

  // A request without an offset starts the feed over, so the more than 200 ids shrink to the 20 of
  // the first page instead of being merged with them.
  await send(app.fetchPosts, {});
  expect(ids()).toHaveLength(20);
});

test('keeps the counts of likes and reposts correct after quick taps and failed requests', async () => {
  const {likes, reposts} = testApp.sandbox.world.feed.get(postId);
  // Keeps the sizes as numbers, because the collections themselves change while the test runs.
  const [liked, reposted] = [likes.size, reposts.size];
  const like = () => dispatch(app.pressLike({id: postId, type: 'post'}));
  // Waits for the request id that belongs to likes of this post, as pressLike is dispatched
  // without the id that send uses.
  const waitForResponse = () =>
    testApp.waitForState(({requests}) => !requests[`like_${postId}`]?.isFetching);
  // Pairs the count in the store with that of the service. Right after the tap that is going to
  // fail the pair is [liked + 1, liked], and after the failure it is [liked, liked] again.
  const counts = () => [app.selectLikeCount(state(), {postId}), likes.size];

  testApp.sandbox.control.addFault({path: '/engagement/v1/engagements', status: 400});
  like();
  expect(counts()).toEqual([liked + 1, liked]);
  await waitForResponse();
  expect(counts()).toEqual([liked, liked]);
  // The number of quick taps, and whether the post is liked after the responses.
  for (const [taps, isLiked] of [
    [2, false],
    [1, true],
    [2, false],
  ] as const) {
    // The taps of a row follow each other without waiting for a response. Afterwards the store and
    // the service must show the same number: liked + 1 if isLiked is true, otherwise liked.
    for (let tap = 0; tap < taps; tap++) like();
    await waitForResponse();
    expect(counts()).toEqual(Array(2).fill(liked + Number(isLiked)));
  }

  // Both actions are created and dispatched before a response can arrive. Together they may cause
  // only one repost request and raise the count by one.
  dispatch(app.createRepostAction(state(), postId));
  dispatch(app.createRepostAction(state(), postId));
  await testApp.waitForState(now => app.selectCurrentUserHasReposted(now, {postId}));
  expect(app.selectRepostCount(state(), {postId})).toBe(reposted + 1);
  expect(
    testApp.sandbox.control.requests.filter(({path}) => path.endsWith('/repost')),
  ).toHaveLength(1);
});

test('updates the comments and their count when one is created, pinned, hidden or deleted', async () => {
  const {world, control} = testApp.sandbox;
  const shown = app.makeSelectVisibleCommentIds();
  const ids = () => shown(state(), {postId}) ?? [];
  const total = () => app.selectTotalCommentCount(state(), {postId});
  const firstPage = {postId, limit: 10};
  // This page is recorded while it still lists mine, second and third. Dispatched after one of
  // them was hidden and another deleted, it must not bring them back.
  const dispatchLatePage = await sendAndCaptureResponse(app.fetchComments, firstPage);
  const [mine = '', second = '', third = ''] = ids();
  const comment = {
    ...createContent('One more'),
    type: 'comment',
    creator: ME,
    reply: false,
  } as const;
  const dispatchLateComment = await sendAndCaptureResponse(app.createComment, {
    ...comment,
    id: postId,
  });
  // New comments come first, so ids()[0] is the one just created. Its late response must neither
  // show it again nor count it, which leaves the total at 3.
  await send(app.removeComment, postId, ids()[0] ?? '');
  dispatchLateComment();
  await testApp.waitForState(() => total() === 3);
  await send(app.createComment, {...comment, id: postId});
  const [added = ''] = ids();
  await send(app.pinComment, postId, third);
  // The new comment raises the total from 3 to 4, and the pinned one moves ahead of it.
  expect([ids(), total()]).toEqual([[third, added, mine, second], 4]);

  await send(app.changeCommentVisibilityStatus, {postId, commentId: second, status: 'hidden'});
  await send(app.removeComment, postId, mine);
  dispatchLatePage();
  // Hiding second and deleting mine lowers the total from 4 to 2, and the late page must not
  // change that.
  expect([ids(), total()]).toEqual([[third, added], 2]);

  // The list stays visible during a refresh and after a failed refresh.
  control.addFault({method: 'GET', path: '/post/v1/posts', status: 400});
  // The promise is awaited only after the next check, which therefore sees the list while the
  // request is still running.
  const refresh = send(app.fetchComments, firstPage);
  expect(ids()).toEqual([third, added]);
  await refresh;
  expect(ids()).toEqual([third, added]);

  // Comments that were deleted on another device disappear after a refresh, even if they are
  // pinned, or after an attempt to delete them.
  for (const id of [third, added]) world.feed.remove(world.feed.get(id));
  // The service no longer has this comment, but it must leave the list all the same. The other
  // deleted comment stays listed until the pages are loaded again, although the total already
  // drops to 0.
  await send(app.removeComment, postId, added);
  expect(ids()).toEqual([third]);
  await testApp.waitForState(() => total() === 0);
  await send(app.fetchComments, firstPage);
  // Only an empty page proves that there are no more comments.
  const offset = `[gt]${app.selectCommentsLoadedUntil(state(), {postId})}`;
  await send(app.fetchComments, {...firstPage, offset});
  expect(ids()).toEqual([]);
});

test('counts a new comment only once if a page includes it before the response arrives', async () => {
  const {world} = testApp.sandbox;
  const total = () => app.selectTotalCommentCount(state(), {postId});
  await send(app.fetchPost, postId);
  const expected = total() + 1;
  // Publishing in the world stores the comment at the service without telling the store, as if the
  // response to its creation were still on its way.
  const {id} = world.feed.publish(
    {author: {id: ME.id, type: 'user'}, body: 'Me too'},
    world.feed.get(postId),
  );
  // The commented post is one of the user's own, so this page already brings the raised count.
  await send(app.fetchPosts, {profile_id: ME.id, profile_type: 'user'});
  expect(total()).toBe(expected);
  // The id of a NewComment is that of the post it is written under, not one of its own.
  const sent: NewComment = {
    ...createContent('Me too'),
    id: postId,
    type: 'comment',
    creator: ME,
    reply: false,
  };
  // The late response is built by hand with the id of the published comment. Counting it again
  // would give expected + 1.
  const response = normalizePost({id, type: 'comment'});
  dispatch(app.createComment.success(response, {requestId: 'slow', parameters: [sent]}));
  // A like during the reload of the post must not prevent the new comment count from being stored.
  dispatch(app.pressLike({id: postId, type: 'post'}));
  await testApp.waitForState(() => total() === expected);
});

test('keeps a post that could not be sent, and removes the pin of a deleted post', async () => {
  const post = {...createContent('Hello'), type: 'post' as const, profile: ME};
  testApp.sandbox.control.addFault({method: 'POST', path: '/post/v1/posts', status: 503});
  await send(app.createPost, post);
  expect(app.selectUnsentPost(state())?.body).toBe('Hello');

  // The fault applied to the first attempt, so this one succeeds and the new post heads the home
  // feed.
  await send(app.createPost, post);
  const [id = ''] = app.selectFeedPostIds(state(), HOME) ?? [];
  await send(app.pinPost, id);
  expect(app.selectPinnedPostId(state(), MY_FEED)).toBe(id);
  await send(app.removePost, id);
  expect(app.selectSortedFeedPostIds(state(), MY_FEED)).not.toContain(id);
});

test('finds a comment whose response was lost instead of creating it twice', async () => {
  const {world, control} = testApp.sandbox;
  const body = 'Is this thing on?';
  const sent: NewComment = {
    ...createContent(body),
    id: postId,
    type: 'comment',
    creator: ME,
    reply: false,
  };
  const post = world.feed.get(postId);
  const loseResponse = () =>
    control.addFault({method: 'POST', path: '/post/v1/posts', status: 504});
  // Lies just before the current time, so that the comment published next counts as made after the
  // first attempt.
  const firstSentAt = world.now() - 1;
  // Acts as the copy that the service stored before its response was lost. The attempt that ends
  // with status 504 has to find it, and so does the retry, which must not create a second one.
  const {id} = world.feed.publish({author: {id: ME.id, type: 'user'}, body}, post);

  loseResponse();
  await send(app.createComment, sent, {firstSentAt});
  expect(app.selectComments(state(), {postId})).toContain(id);
  const count = app.selectCommentCount(state(), {postId});
  await send(app.createComment, sent, {firstSentAt, isRetry: true});
  expect(post.comments.filter(one => one.body === body)).toHaveLength(1);
  expect(app.selectCommentCount(state(), {postId})).toBe(count);
  expect(app.selectUnsentPost(state(), postId)).toBeUndefined();

  // A comment from before the first attempt is a different one, even if its text is the same.
  loseResponse();
  // Puts the first attempt later than the published comment, which then can't be its result. The
  // text is therefore kept as unsent, together with the time of that attempt.
  const later = firstSentAt + 3_600_000;
  await send(app.createComment, sent, {firstSentAt: later});
  expect(app.selectUnsentPost(state(), postId)).toMatchObject({body, since: later});
});

test('ignores outdated responses after a like, a new post or a deletion', async () => {
  const ids = () => app.selectFeedPostIds(state(), HOME) ?? [];
  const post = (body: string) => ({...createContent(body), type: 'post', profile: ME}) as const;
  const write = async (body: string) => {
    await send(app.createPost, post(body));
    return ids()[0] ?? '';
  };
  const dispatchLatePost = await sendAndCaptureResponse(app.createPost, post('Oops'));
  const [removed = ''] = ids();
  const liked = await write('Fine');
  // Recorded while the home feed holds Oops and an unliked Fine, but not yet News. After the next
  // three requests this page is outdated in each of these points.
  const dispatchLatePage = await sendAndCaptureResponse(app.fetchPosts, {});
  const added = await write('News');
  await send(app.removePost, removed);
  await send(app.sendEngagement, {entity: {id: liked, type: 'post'}, action: {type: 'like'}});
  dispatchLatePost();
  dispatchLatePage();
  // News must stay although the late page lacks it, and Oops must stay away although both late
  // responses contain it.
  expect(ids().slice(0, 2)).toEqual([added, liked]);
  expect(ids()).not.toContain(removed);
  expect(app.selectCurrentUserHasLiked(state(), {postId: liked})).toBe(true);

  // The response to a request that starts after the like replaces the stored data.
  testApp.sandbox.world.feed.get(liked).likes.clear();
  await send(app.fetchPosts, {});
  expect(app.selectCurrentUserHasLiked(state(), {postId: liked})).toBe(false);
});

test('removes pins and posts that were removed on another device', async () => {
  const {feed, demoPlayer} = testApp.sandbox.world;
  const profile_id = getPlayerId('Mirelle');
  const inFeed = {feedId: `${profile_id}_user`};
  const refresh = () => send(app.fetchPosts, {profile_id, profile_type: 'user'});
  const pinned = () => app.selectPinnedPostId(state(), inFeed);
  const [first] = feed.getPostsByProfile(profile_id) as [FeedItem];

  feed.pin(first, true);
  await refresh();
  expect(pinned()).toBe(first.id);
  feed.pin(first, false);
  // Here the response for the single post has to clear the pin. Further down the pinned post is
  // deleted, so the refresh has to clear the pin without receiving that post.
  await send(app.fetchPost, first.id);
  expect(pinned()).toBeUndefined();
  feed.pin(first, true);
  await refresh();
  feed.remove(first);
  await refresh();
  expect(pinned()).toBeUndefined();

  const comment = {...createContent('Hi'), type: 'comment', creator: ME, reply: false} as const;
  // Each of these requests names a post that the service no longer has. Any one of them must be
  // enough to remove the post from the feed and from the stored posts.
  const requests = [
    (id: string) => send(app.fetchPost, id),
    (id: string) => send(app.fetchComments, {postId: id}),
    (id: string) => send(app.createComment, {...comment, id}),
    (id: string) => send(app.removePost, id),
  ];
  for (const sendRequest of requests) {
    // Reads the list anew, because each round removes its first post.
    const [post] = feed.getPostsByProfile(profile_id) as [FeedItem];
    expect(app.selectFeedPostIds(state(), inFeed)).toContain(post.id);
    feed.remove(post);
    await sendRequest(post.id);
    expect(app.selectFeedPostIds(state(), inFeed)).not.toContain(post.id);
    expect(app.selectBasePostsByIds(state(), {postIds: [post.id]})).toEqual([undefined]);
  }

  // Once nothing is left, the refresh must store an empty list instead of keeping the old ids.
  for (const {item} of feed.getEntries(demoPlayer, profile_id)) feed.remove(item);
  await refresh();
  expect(app.selectSortedFeedPostIds(state(), inFeed)).toEqual([]);
});

test('hides the posts and comments of a blocked player, and doesn’t count reported comments', async () => {
  const {feed} = testApp.sandbox.world;
  const jun = {id: getPlayerId('Jun'), type: 'user'} as const;
  const comments = [1, 2].map(no =>
    feed.publish({author: jun, body: `No. ${no}`}, feed.get(postId)),
  );
  const total = () => app.selectTotalCommentCount(state(), {postId});
  const shown = () => app.makeSelectVisibleCommentIds()(state(), {postId}) ?? [];
  const getPostsOfJun = () =>
    app
      .selectSortedFeedPostIds(state(), HOME)
      ?.filter(id => app.selectPostProfileId(state(), {postId: id}) === `${jun.id}_user`);
  await send(app.fetchPost, postId);
  await send(app.fetchPosts, {});
  await send(app.fetchPosts, {profile_id: jun.id, profile_type: 'user'});
  await send(app.fetchComments, {postId, limit: 10});
  // Both values are taken before the report and the block, so that the later expectations can be
  // derived from them: one comment less in the total, then both comments of the blocked player
  // gone from the list.
  const [before, storedIds] = [total(), shown()];
  expect(storedIds).toEqual(expect.arrayContaining(comments.map(({id}) => id)));
  expect(getPostsOfJun()).not.toEqual([]);

  const entityId = comments[0]?.id ?? '';
  await send(app.reportPost, {entityId, entityType: 'comment', postId, reason: 'spam'});
  // Waits instead of checking at once, so that the new total may reach the store after the report
  // request has ended.
  await testApp.waitForState(() => total() === before - 1);

  const {blockEntity} = require('#/users/data/blocks/requests');
  const block = {userId: ME.id, entityId: jun.id, entityType: jun.type, blockType: 'social'};
  await dispatch(blockEntity(block));
  expect(getPostsOfJun()).toEqual([]);
  expect(shown()).toEqual(storedIds.filter(id => !comments.some(comment => comment.id === id)));
  // The feed of the blocked player is deleted, so that it is loaded again.
  expect(app.selectFeedPostIds(state(), {feedId: `${jun.id}_user`})).toBeUndefined();
});

test('clears the feed of an unblocked organizer, and ignores older responses for it', async () => {
  // Required inside the test, like the modules in load, so that it is imported after startTestApp.
  const {blockEntity, unblockEntity} = require('#/users/data/blocks/requests');
  const {id} = ORGANIZERS.northwind;
  const block = {userId: ME.id, entityId: id, entityType: 'organizer', blockType: 'social'};
  const page = {profile_id: id, profile_type: 'organizer'};
  const posts = () => app.selectFeedPostIds(state(), {feedId: `${id}_organizer`});
  await dispatch(blockEntity(block));
  // While the organizer is blocked, the feed loads as an empty list. Unblocking must drop that
  // list, or the feed would go on looking empty, and this recorded page must not restore it.
  const dispatchLatePage = await sendAndCaptureResponse(app.fetchPosts, page);
  expect(posts()).toEqual([]);

  await dispatch(unblockEntity(block));
  expect(posts()).toBeUndefined();
  dispatchLatePage();
  expect(posts()).toBeUndefined();
  await send(app.fetchPosts, page);
  const storedIds = posts();
  expect(storedIds).not.toEqual([]);
  // A feed that already contains the organizer's posts isn't reloaded.
  await dispatch(unblockEntity(block));
  // Compares the array itself, so storing equal ids in a new array would fail as well.
  expect(posts()).toBe(storedIds);
});

test('removes a post if its owner is blocked, but not if only its writer is blocked', () => {
  // Calls the reducer directly, so that the outcome depends only on the post and the feeds given
  // here.
  const {postsReducer} = require('./postsSlice') as typeof import('./postsSlice');
  const {blockEntity} = require('#/users/data/blocks/requests');
  const [owner, writer] = [
    {id: 'o', type: 'organizer'},
    {id: 'w', type: 'user'},
  ] as const;
  const news = normalizePost({id: 'news', type: 'post', profile: owner, creator: writer});
  // The post belongs to the profile of the organizer, while the user is only its creator. Blocking
  // is expected to go by the profile.
  const fetchAction = {
    ...app.fetchPost.success(news, {}),
    meta: {requestId: 0, parameters: ['news']},
  };
  const initialState = postsReducer(undefined, fetchAction);
  const afterBlocking = (
    {id: entityId, type: entityType}: typeof owner | typeof writer,
    feeds = {},
  ) => {
    const args = {userId: ME.id, entityId, entityType, blockType: 'social'};
    // The arguments of a block are under meta.request.args, whereas the feed's own actions carry
    // theirs under meta.parameters.
    const block = {type: blockEntity.success.type, meta: {request: {args}}};
    return postsReducer({...initialState, feeds}, block);
  };
  expect(Object.keys(afterBlocking(writer).posts)).toEqual(['news']);
  expect(Object.keys(afterBlocking(owner).posts)).toEqual([]);
  // A home feed that contained only their posts is deleted, so that older posts are loaded.
  const home = {[HOME_FEED_ID]: {postIds: ['news'], hasMore: true}};
  expect(afterBlocking(owner, home).feeds).toEqual({});
});

test('shows a new nickname on the user’s own posts immediately', () => {
  // The post is one of the user's own. No request comes before the check, so the account action
  // alone must change the name.
  dispatch(app.setAccount({nickname: 'demolition'}));
  expect(app.selectPostProfile(state(), {postId})?.name).toBe('demolition');
});

test('replaces the user’s rights with those of the latest response', async () => {
  // The second round shows that an empty list of roles takes the right away again. Merging the
  // responses would keep it.
  for (const roles of [['admin'], []]) {
    testApp.sandbox.world.demoPlayer.roles = roles;
    await send(app.fetchProfilesV2);
    expect(app.selectCanAdminPosts(state())).toBe(roles.length > 0);
  }
});

test('clears the feeds when the content filter changes, and reloads them without sensitive posts', async () => {
  const hasSensitive = () => Object.values(state().posts.posts).some(post => post.objectionable);
  // Makes sure that there is something to filter, as the last check would otherwise prove nothing.
  expect(hasSensitive()).toBe(true);
  // All three responses are recorded before the setting changes. Dispatched afterwards, they must
  // neither refill the emptied feeds and comments nor turn the setting back.
  const late = [
    await sendAndCaptureResponse(app.fetchPosts, {}),
    await sendAndCaptureResponse(app.fetchComments, {postId}),
    await sendAndCaptureResponse(app.fetchUserContentPreferences, {userId: ME.id}),
  ];
  const setting = {userId: ME.id, filterSensitiveContent: true};
  await send(app.changeFilterSensitiveContentSetting, setting);
  for (const dispatchLateResponse of late) dispatchLateResponse();
  expect([state().posts.feeds, state().comments.comments]).toEqual([{}, {}]);
  expect(app.selectFilterSensitiveContentSetting(state())).toBe(true);
  await send(app.createPost, {...createContent('Tidy'), type: 'post', profile: ME});
  // The new post starts the cleared feed with a single entry. The feed must still report more
  // posts, or the older ones would not be loaded.
  expect(app.selectFeedHasMorePosts(state(), MY_FEED)).toBe(true);
  await send(app.fetchPosts, {});
  expect(hasSensitive()).toBe(false);
});

test('clears the feeds after another device has changed the content filter', async () => {
  // The test before this one leaves the filter on, so false and then true are both real changes.
  for (const filterSensitiveContent of [false, true]) {
    await send(app.fetchPosts, {});
    // Calls the API without dispatching an action, so the store keeps the old setting until the
    // preferences are fetched.
    await app.api.updateUserContentPreferences({userId: ME.id, filterSensitiveContent});
    await send(app.fetchUserContentPreferences, {userId: ME.id});
    expect(state().posts.feeds).toEqual({});
  }
  // The setting is the same as before this time, so fetching it must leave the feeds alone.
  await send(app.fetchPosts, {});
  await send(app.fetchUserContentPreferences, {userId: ME.id});
  expect(state().posts.feeds).not.toEqual({});
});

test('keeps a post as a draft if the user is signed out while it is being sent', async () => {
  const post = {...createContent('Half sent'), type: 'post' as const, profile: ME};
  const kept = () => JSON.stringify(state().drafts);
  dispatch(withRequestId(app.createPost.request)('sent', post));
  // The draft must survive if the app is in the background for a while before the response.
  for (const next of [saveOpenForms(), appStateActive()]) {
    expect(kept()).toContain('Half sent');
    dispatch(next);
  }
  expect(kept()).toContain('Half sent');
  await testApp.waitForState(({requests}) => !requests.sent?.isFetching);
  expect(kept()).not.toContain('Half sent');

  // The delay keeps the request unanswered until the user is signed out, and the draft must
  // outlive that.
  testApp.sandbox.control.addFault({method: 'POST', path: '/post/v1/posts', delay: 300});
  dispatch(withRequestId(app.createPost.request)('lost', post));
  dispatch({type: 'UNAUTH'});
  expect(kept()).toContain('Half sent');
});

test('does not send a post again if another user signs in during the check for duplicates', async () => {
  const {control, world} = testApp.sandbox;
  const post = {...createContent('Not yours'), type: 'post' as const, profile: ME};
  // The promise is left pending on purpose, so that the sign-out and the token of the other player
  // arrive before sendPost is done.
  const result = app.sendPost(post, {firstSentAt: world.now(), isRetry: true});
  dispatch({type: 'UNAUTH'});
  dispatch(setAccessToken(world.logins.issueTokens(getPlayerId('Jun')).access_token));
  await expect(result).rejects.toThrow('signed out');
  // The rejection alone wouldn't show that nothing was sent, so the recorded requests are searched
  // for the post as well.
  expect(control.requests).not.toContainEqual(expect.objectContaining({body: post}));
});
