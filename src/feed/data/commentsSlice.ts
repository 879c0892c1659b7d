import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, setOwn} from '#/core/records';
import {createReducer} from '#/core/store/createReducer';
import * as happened from './happenings';
import {postRequests} from './postRequests';
import {fetchComments} from './socialActions';
import type {CommentsQuery} from './types';

/** Ids alone, by post. The records stand among the posts. */
export interface CommentsState {
  /** What was written here comes first, then the pages. */
  comments: Record<string, string[]>;
  pinnedComments: Record<string, string | null>;
}

type State = Draft<CommentsState>;

const initialState: CommentsState = {comments: {}, pinnedComments: {}};
const on = happened.caseWriter<CommentsState>();

function beginPage(state: State, {postId, offset}: CommentsQuery): void {
  if (!offset || !getOwn(state.comments, postId)) setOwn<string[]>(state.comments, postId, []);
}

function unlist(state: State, ids: string[]): void {
  for (const [postId, listed] of Object.entries(state.comments)) {
    if (ids.some(id => listed.includes(id))) state.comments[postId] = removeIds(listed, ids);
  }
  for (const [postId, id] of Object.entries(state.pinnedComments)) {
    if (id && ids.includes(id)) delete state.pinnedComments[postId];
  }
}

export const commentsReducer = createReducer(initialState, {
  [fetchComments.REQUEST]: (state, [query]) => beginPage(state, query),
  [postRequests.getComments.request.type]: (state, _, meta) => beginPage(state, meta.request.args),
  ...on(happened.commentsFetched, (state, {args: {postId}, answer: page}) => {
    if (!page?.result.length) return;
    const pinned = page.result.find(id => page.entities.posts?.[id]?.interaction.pinned);
    if (pinned) setOwn<string | null>(state.pinnedComments, postId, pinned);
    setOwn(state.comments, postId, addIds(getOwn(state.comments, postId), page.result));
  }),
  ...on(happened.commentCreated, (state, {args: {id}, answer}) =>
    setOwn(state.comments, id, addIds([answer.result], getOwn(state.comments, id) ?? [])),
  ),
  ...on(happened.commentRemoved, (state, {args}) => unlist(state, [args.commentId])),
  ...on(happened.commentPinned, (state, {args}) =>
    setOwn<string | null>(state.pinnedComments, args.postId, args.commentId),
  ),
  ...on(happened.commentUnpinned, (state, {args}) =>
    setOwn<string | null>(state.pinnedComments, args.postId, null),
  ),
  ...on(happened.reported, (state, {args}) => {
    if (args.entityType === 'comment') unlist(state, [args.entityId]);
  }),
  ...on(happened.postsDropped, (state, ids) => {
    unlist(state, ids);
    for (const id of ids) {
      delete state.comments[id];
      setOwn<string | null>(state.pinnedComments, id, null);
    }
  }),
  ...on(happened.filterChanged, () => initialState),
});
