import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, setOwn} from '#/core/records';
import {noOvertaking, type Overtaking} from '#/core/requests/overtaking';
import {createReducer} from '#/core/store/createReducer';
import {casesOf} from './family';
import * as pages from './pages';
import * as actions from './socialActions';

/** Ids alone, by post. The records stand among the posts. */
export interface CommentsState extends Overtaking {
  /** What was written here comes first, then the pages. */
  comments: Record<string, string[]>;
  pinnedComments: Record<string, string | null>;
}

type State = Draft<CommentsState>;

const noComments = () => ({comments: {}, pinnedComments: {}});
const initialState: CommentsState = {...noComments(), ...noOvertaking()};
const {asked, answered, notFound} = casesOf<CommentsState>();

function unlist(state: State, ids: string[]): void {
  pages.noteMoved(state, ...ids);
  for (const [postId, listed] of Object.entries(state.comments)) {
    if (ids.some(id => listed.includes(id))) state.comments[postId] = removeIds(listed, ids);
  }
  for (const [postId, id] of Object.entries(state.pinnedComments)) {
    if (id && ids.includes(id)) delete state.pinnedComments[postId];
  }
}

function setPin(state: State, postId: string, commentId: string | null): void {
  setOwn(state.pinnedComments, postId, commentId);
  pages.notePinned(state, postId);
}

export const commentsReducer = createReducer(initialState, {
  ...asked(actions.fetchComments),
  ...answered(actions.fetchComments, (state, {results}, [{postId, offset, limit = 0}], call) => {
    if (pages.isOutdated(state, call)) return;
    const page = results?.result ?? [];
    const ids = pages.turnPage(state, call, getOwn(state.comments, postId), page, !offset);
    setOwn(state.comments, postId, ids);

    // The pinned one has its place among the others: a list that has ended without it has lost it.
    const pinned = getOwn(state.pinnedComments, postId) ?? '';
    const isDue = page.includes(pinned) || (page.length < limit && !ids.includes(pinned));
    const dueIn = isDue ? postId : undefined;
    pages.readPins(state, call, state.pinnedComments, results, () => postId, dueIn);
  }),
  ...answered(actions.createComment, (state, {result: id}, [{id: postId}]) => {
    setOwn(state.comments, postId, addIds([id], getOwn(state.comments, postId) ?? []));
    pages.noteMoved(state, id);
  }),
  ...answered(actions.removeComment, (state, _, [, id]) => unlist(state, [id])),
  ...notFound(actions.removeComment, (state, [, id]) => unlist(state, [id])),
  ...answered(actions.pinComment, (state, _, [postId, id]) => setPin(state, postId, id)),
  ...answered(actions.unpinComment, (state, _, [postId]) => setPin(state, postId, null)),
  ...answered(actions.reportPost, (state, _, [{entityId, entityType}]) => {
    if (entityType === 'comment') unlist(state, [entityId]);
  }),
  [actions.deletePosts.type](state, ids: string[]) {
    unlist(state, ids);
    for (const id of ids) {
      delete state.comments[id];
      setPin(state, id, null);
    }
  },
  ...answered(actions.changeFilterSensitiveContentSetting, state => {
    Object.assign(state, noComments());
    pages.noteEmptied(state);
  }),
});
