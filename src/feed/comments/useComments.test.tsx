/*
 * Tests the useComments hook by rendering it in a tiny component over a real store and playing the
 * server by hand. Each test starts from the reducers' initial state with a post filled in, looks
 * up the recorded `fetchComments` requests, and dispatches successes or failures that carry the
 * request's own meta. The first three tests build these answers themselves, while the last two
 * share `renderComments`, which answers from an array. A pending request must be answered before
 * the next step, because the hook ignores fetches while one is running.
 */
import {act} from '@testing-library/react-native';
import {AxiosError, type AxiosResponse} from 'axios';
import {rootReducer} from '#/app/rootReducer';
import type {LegacyAction} from '#/core/legacyRequests/createApiModule';
import {normalizePost, normalizePosts} from '#/feed/data/normalize';
import {createComment, fetchComments, fetchPost} from '#/feed/data/socialActions';
import type {CommentsQuery, NewComment} from '#/feed/data/types';
import {renderInApp} from '../../../tests/renderInApp';
import {useComments} from './useComments';

test('loads another page if all comments of a page are hidden', async () => {
  const post = {id: 'p', engagements: {comment: {count: 35}}, hidden_child_count: 20};
  // An action that no reducer handles yields the initial state, so the test only has to fill in
  // the post.
  const {posts} = rootReducer(undefined, {type: 'begin'});
  // With 20 of the 35 comments hidden, 15 remain to be shown. The responses below contain exactly
  // 10 + 5 visible ones.
  const state = {posts: {...posts, posts: {p: post}}};
  let comments: ReturnType<typeof useComments> | undefined;
  function Comments() {
    comments = useComments('p');
    return null;
  }
  const {store, actions} = renderInApp(<Comments />, {state});
  // Filters anew on every call, since `actions` grows while the hook sends requests.
  const getRequests = () => actions.filter(({type}) => type === fetchComments.REQUEST);
  // Answers the latest request with `count` comments whose times run upwards from `from`. For
  // example, `respond(11, 10, …)` returns c11 to c20, after which the next offset is `[gt]20`.
  const respond = (from: number, count: number, status: string) =>
    act(async () => {
      const page = Array.from({length: count}, (_, i) => {
        const time = from + i;
        return {id: `c${time}`, created_at: time, status, type: 'comment'};
      });
      // The success action repeats the parameters and meta of the request, because the store needs
      // them to tell which post, page and request it belongs to.
      const {payload: parameters, meta} = getRequests().at(-1) as LegacyAction<[{postId: string}]>;
      const results = normalizePosts(page);
      store.dispatch(fetchComments.success({results}, {...meta, parameters}));
    });
  // The payload is the list of the request's arguments, and the query with the offset is the first
  // of them.
  const offsets = () =>
    getRequests().map(({payload}) => (payload as [{offset?: string}])[0].offset);

  // Only the 11–20 page needs a manual `loadMore`: its last comment is visible. The pages 1–10 and
  // 21–30 end with a hidden comment, so the hook continues without a scroll. That makes four
  // requests from three answers.
  await respond(1, 10, 'hidden');
  await respond(11, 10, 'visible');
  await act(async () => comments?.request.loadMore?.());
  await respond(21, 10, 'hidden');
  expect(offsets()).toEqual([undefined, '[gt]10', '[gt]20', '[gt]30']);
  await respond(31, 5, 'visible');
  expect(comments?.ids).toHaveLength(15);
  expect(comments?.request.hasMoreResults).toBe(false);
  expect(getRequests()).toHaveLength(4);

  // After a failed refresh, the next page still starts at the end of the list.
  await act(async () => comments?.request.revalidate());
  const refresh = getRequests().at(-1) as LegacyAction;
  // The plain `Error` has no HTTP status, so it stands for a failure such as a lost connection and
  // not for a refused page size.
  await act(async () => store.dispatch(fetchComments.failure(new Error(), refresh.meta)));
  await act(async () => comments?.request.loadMore?.());
  expect(offsets().slice(-2)).toEqual([undefined, '[gt]35']);

  // A refresh requests as many comments as are shown. If the server rejects this limit, the next
  // refresh uses the normal page size.
  await respond(36, 0, 'visible');
  // First, max(10, 15 shown) gives a limit of 15. The 400 response then lowers the maximum to 10,
  // so the second refresh asks for 10 although 15 comments are still shown.
  for (const limit of [15, 10]) {
    await act(async () => comments?.request.revalidate());
    const {payload, meta} = getRequests().at(-1) as LegacyAction<[{limit: number}]>;
    expect(payload[0].limit).toBe(limit);
    // The fifth argument of `AxiosError` is the response. Its status is what marks the failure as
    // a client error.
    const refusal = new AxiosError('', '', {} as never, {}, {status: 400} as AxiosResponse);
    await act(async () => store.dispatch(fetchComments.failure(refusal, meta)));
  }
});

test('shows changes from other devices when the post is opened again or refreshed', async () => {
  const storedIds = ['c1', 'c2', 'c3'];
  const {posts, comments} = rootReducer(undefined, {type: 'begin'});
  // Derives the time from the ID, so that c4 gets time 4 and sorts after c3.
  const record = (id: string) => ({id, created_at: Number(id.slice(1)), type: 'comment'});
  // Simulates an earlier visit: three comments are already stored, and c1 is pinned to the top.
  const state = {
    posts: {
      ...posts,
      posts: {
        p: {id: 'p', engagements: {comment: {count: 3}}},
        ...Object.fromEntries(storedIds.map(id => [id, record(id)])),
      },
    },
    comments: {...comments, comments: {p: storedIds}, pinnedComments: {p: 'c1'}},
  };
  let shown: ReturnType<typeof useComments> | undefined;
  function Comments() {
    shown = useComments('p');
    return null;
  }
  const {store, actions} = renderInApp(<Comments />, {state});
  const getRequests = () => actions.filter(({type}) => type === fetchComments.REQUEST);
  const respond = (ids: string[]) =>
    act(async () => {
      const {payload: parameters, meta} = getRequests().at(-1) as LegacyAction<[{postId: string}]>;
      const results = normalizePosts(ids.map(record));
      store.dispatch(fetchComments.success({results}, {...meta, parameters}));
    });

  // The response lacks c1 and adds c4. The pinned comment must disappear like any other that the
  // server no longer returns.
  await respond(['c2', 'c3', 'c4']);
  expect(shown?.ids).toEqual(['c2', 'c3', 'c4']);

  await act(async () => {
    // The refreshed post now reports zero comments. The hook must still send the reload, because
    // three comments are shown, or they would stay on the screen forever.
    const post = normalizePost({id: 'p', type: 'post', engagements: {comment: {count: 0}}});
    store.dispatch(fetchPost.success(post, {parameters: ['p']}));
  });
  await act(async () => shown?.request.revalidate());
  await respond([]);
  expect(shown?.ids).toEqual([]);
  // One request per opening or refresh: the empty answer must not trigger another one.
  expect(getRequests()).toHaveLength(2);
});

test('can load a failed first page after the user has written a comment', async () => {
  const {posts} = rootReducer(undefined, {type: 'begin'});
  const state = {posts: {...posts, posts: {p: {id: 'p', engagements: {comment: {count: 3}}}}}};
  let shown: ReturnType<typeof useComments> | undefined;
  function Comments() {
    shown = useComments('p');
    return null;
  }
  const {store, actions} = renderInApp(<Comments />, {state});
  const getRequests = () =>
    actions.filter(({type}) => type === fetchComments.REQUEST) as LegacyAction[];
  // The first page fails, and then the user's own comment makes the list non-empty. A non-empty
  // list alone must not count as a loaded first page.
  await act(async () => {
    store.dispatch(fetchComments.failure(new Error(), getRequests()[0]?.meta ?? {}));
    const sent = normalizePost({id: 'mine', created_at: 9, type: 'comment'});
    // Only the post ID is filled in, so the cast covers the other fields of `NewComment`.
    const parameters = [{id: 'p'}] as unknown as [NewComment];
    store.dispatch(createComment.success(sent, {parameters}));
  });
  expect(shown?.request.hasMoreResults).toBe(true);
  await act(async () => shown?.request.loadMore?.());
  // A missing offset means the first page. A next-page request would carry a `[gt]` offset and
  // could skip older comments.
  expect(getRequests()[1]?.payload).toEqual([expect.objectContaining({offset: undefined})]);
});

const createCommentResponse = (time: number) => ({
  id: `c${time}`,
  created_at: time,
  type: 'comment',
});

/** Renders the comments of a post. Comments of blocked players are omitted, as by the server. */
function renderComments(
  serverComments: ReturnType<typeof createCommentResponse>[],
  blocked: string[] = [],
) {
  const {posts} = rootReducer(undefined, {type: 'begin'});
  const p = {id: 'p', engagements: {comment: {count: serverComments.length}}};
  // This one object is updated on every render, so callers can destructure it once and still read
  // current values.
  const comments = {} as ReturnType<typeof useComments>;
  // `visit` is passed as the refetch key. It is compared by identity, so a new empty object is
  // enough to count as another opening.
  function Comments({visit}: {visit: object}) {
    Object.assign(comments, useComments('p', visit));
    return null;
  }
  const {store, actions, rerender} = renderInApp(<Comments visit={{}} />, {
    state: {posts: {...posts, posts: {p}}},
  });
  const getRequests = () => actions.filter(({type}) => type === fetchComments.REQUEST);
  // Kept across calls, so that each request is answered exactly once.
  let respondedCount = 0;
  const respondToAll = () =>
    act(async () => {
      // The pause after each response lets the hook render and send a follow-up request, which the
      // same loop then answers.
      for (; getRequests().length > respondedCount; await new Promise(setImmediate)) {
        const {payload: parameters, meta} = getRequests()[respondedCount] as LegacyAction<
          [CommentsQuery]
        >;
        respondedCount += 1;
        // A first page has no offset and starts after time 0. `slice(4)` cuts off `[gt]`, so
        // `[gt]50` becomes 50.
        const [{limit, offset = '[gt]0'}] = parameters;
        const after = serverComments.filter(
          comment => comment.created_at > Number(`${offset}`.slice(4)),
        );
        // The limit applies before the blocked comments are removed. A page can therefore be
        // shorter than its limit without being the last one.
        const page = after.slice(0, limit).filter(({id}) => !blocked.includes(id));
        store.dispatch(
          fetchComments.success({results: normalizePosts(page)}, {...meta, parameters}),
        );
      }
    });
  return {
    comments,
    store,
    getRequests,
    respondToAll,
    async loadMore() {
      await act(async () => comments.request.loadMore?.());
      await respondToAll();
    },
    async write(time: number) {
      // `time` must be later than all existing times, because the paging above relies on the array
      // being sorted.
      serverComments.push(createCommentResponse(time));
      const parameters = [{id: 'p'}] as unknown as [NewComment];
      await act(async () =>
        store.dispatch(
          createComment.success(normalizePost(createCommentResponse(time)), {parameters}),
        ),
      );
    },
    async reopen() {
      rerender(<Comments visit={{}} />);
      await respondToAll();
    },
  };
}

test('keeps the user’s own comment first and the list complete during a refresh', async () => {
  const serverComments = Array.from({length: 112}, (_, i) => createCommentResponse(i + 1));
  const {comments, store, getRequests, respondToAll, loadMore, write, reopen} =
    renderComments(serverComments);
  await respondToAll();
  while (comments.request.hasMoreResults) await loadMore();
  expect(comments.ids).toHaveLength(112);

  await write(113);
  const before = comments.ids;
  expect(before?.[0]).toBe('c113');

  const rows: (number | undefined)[] = [];
  // Records the stored list length after every store change, to catch a list that shrinks only
  // briefly.
  const stop = store.subscribe(() => rows.push(store.getState().comments.comments.p?.length));
  const callsBefore = getRequests().length;
  await reopen();
  expect(comments.ids).toEqual(before);
  // A missing list would become `NaN` here and fail the check as well.
  expect(Math.min(...rows.map(Number))).toBe(113);
  // The 113 comments are reloaded in pages of at most 50: 1–50, 51–100 and 101–113.
  expect(getRequests().length - callsBefore).toBe(3);

  // Another device deletes the user's own comment and one far down in the list.
  serverComments.splice(
    serverComments.findIndex(({id}) => id === 'c90'),
    1,
  );
  // `write` appended c113 last, so this removes the user's own comment. No action reports either
  // deletion; the store can only learn of them from the reloaded pages.
  serverComments.pop();
  await act(async () => comments.request.revalidate());
  await respondToAll();
  stop();
  expect(comments.ids).toEqual(before?.filter(id => !['c90', 'c113'].includes(id)));
});

test('loads all comments even if the service omits some from each page', async () => {
  const serverComments = Array.from({length: 60}, (_, i) => createCommentResponse(i + 1));
  // Picks the indexes 3, 13, … 53, which are the six comments c4, c14, … c54.
  const blocked = serverComments.flatMap(({id}, i) => (i % 10 === 3 ? id : []));
  const {comments, store, getRequests, respondToAll, loadMore, write, reopen} = renderComments(
    serverComments,
    blocked,
  );
  await respondToAll();
  await write(61);
  while (comments.request.hasMoreResults) {
    await loadMore();
    expect(comments.ids?.[0]).toBe('c61');
  }
  // The total includes the omitted comments, so one more request must show that this is the end.
  expect(comments.ids).toHaveLength(61 - blocked.length);
  // Six requests cover times 1–60 in tens, the seventh returns only c61, and the eighth returns
  // nothing.
  expect(getRequests()).toHaveLength(8);

  const before = comments.ids;
  const rows: (number | undefined)[] = [];
  const stop = store.subscribe(() => rows.push(store.getState().comments.comments.p?.length));
  await reopen();
  stop();
  expect(comments.ids).toEqual(before);
  // The reload returns fewer comments per page than requested, yet the list must not drop below
  // its 55 entries in between.
  expect(Math.min(...rows.map(Number))).toBe(before?.length);
});
