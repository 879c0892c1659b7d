import {act} from '@testing-library/react-native';
import {AxiosError, type AxiosResponse} from 'axios';
import {rootReducer} from '#/app/rootReducer';
import type {LegacyAction} from '#/core/legacyRequests/createApiModule';
import {normalizePost, normalizePosts} from '#/feed/data/normalize';
import {fetchComments, fetchPost} from '#/feed/data/socialActions';
import {renderInApp} from '../../../tests/renderInApp';
import {useComments} from './useComments';

test('whole pages of hidden comments hide none that follow', async () => {
  const post = {id: 'p', engagements: {comment: {count: 35}}, hidden_child_count: 20};
  const {posts} = rootReducer(undefined, {type: 'begin'});
  const state = {posts: {...posts, posts: {p: post}}};
  let comments: ReturnType<typeof useComments> | undefined;
  function Comments() {
    comments = useComments('p');
    return null;
  }
  const {store, actions} = renderInApp(<Comments />, {state});
  const asked = () => actions.filter(({type}) => type === fetchComments.REQUEST);
  const answer = (from: number, count: number, status: string) =>
    act(async () => {
      const page = Array.from({length: count}, (_, i) => {
        const time = from + i;
        return {id: `c${time}`, created_at: time, status, type: 'comment'};
      });
      const {payload: parameters, meta} = asked().at(-1) as LegacyAction<[{postId: string}]>;
      const results = normalizePosts(page);
      store.dispatch(fetchComments.success({results}, {...meta, parameters}));
    });
  const offsets = () => asked().map(({payload}) => (payload as [{offset?: string}])[0].offset);

  await answer(1, 10, 'hidden');
  await answer(11, 10, 'visible');
  await act(async () => comments?.loading.loadMore?.());
  await answer(21, 10, 'hidden');
  expect(offsets()).toEqual([undefined, '[gt]10', '[gt]20', '[gt]30']);
  await answer(31, 5, 'visible');
  expect(comments?.ids).toHaveLength(15);
  expect(comments?.loading.hasMoreResults).toBe(false);
  expect(asked()).toHaveLength(4);

  // Nor does a refresh that fails send the reader back to the beginning.
  await act(async () => comments?.loading.revalidate());
  const refresh = asked().at(-1) as LegacyAction;
  await act(async () => store.dispatch(fetchComments.failure(new Error(), refresh.meta)));
  await act(async () => comments?.loading.loadMore?.());
  expect(offsets().slice(-2)).toEqual([undefined, '[gt]35']);

  // A refresh brings what is shown, or what a service allows that finds this too much.
  await answer(36, 0, 'visible');
  for (const limit of [15, 10]) {
    await act(async () => comments?.loading.revalidate());
    const {payload, meta} = asked().at(-1) as LegacyAction<[{limit: number}]>;
    expect(payload[0].limit).toBe(limit);
    const refusal = new AxiosError('', '', {} as never, {}, {status: 400} as AxiosResponse);
    await act(async () => store.dispatch(fetchComments.failure(refusal, meta)));
  }
});

test('a second visit and a pull show what has come and gone elsewhere since', async () => {
  const held = ['c1', 'c2', 'c3'];
  const {posts, comments} = rootReducer(undefined, {type: 'begin'});
  const record = (id: string) => ({id, created_at: Number(id.slice(1)), type: 'comment'});
  const state = {
    posts: {
      ...posts,
      posts: {
        p: {id: 'p', engagements: {comment: {count: 3}}},
        ...Object.fromEntries(held.map(id => [id, record(id)])),
      },
    },
    comments: {...comments, comments: {p: held}, pinnedComments: {p: 'c1'}},
  };
  let shown: ReturnType<typeof useComments> | undefined;
  function Comments() {
    shown = useComments('p');
    return null;
  }
  const {store, actions} = renderInApp(<Comments />, {state});
  const asked = () => actions.filter(({type}) => type === fetchComments.REQUEST);
  const answer = (ids: string[]) =>
    act(async () => {
      const {payload: parameters, meta} = asked().at(-1) as LegacyAction<[{postId: string}]>;
      const results = normalizePosts(ids.map(record));
      store.dispatch(fetchComments.success({results}, {...meta, parameters}));
    });

  await answer(['c2', 'c3', 'c4']);
  expect(shown?.ids).toEqual(['c2', 'c3', 'c4']);

  await act(async () => {
    const post = normalizePost({id: 'p', type: 'post', engagements: {comment: {count: 0}}});
    store.dispatch(fetchPost.success(post, {parameters: ['p']}));
  });
  await act(async () => shown?.loading.revalidate());
  await answer([]);
  expect(shown?.ids).toEqual([]);
  expect(asked()).toHaveLength(2);
});
