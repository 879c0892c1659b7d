import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, setOwn} from '#/core/records';
import {
  type ChangeTracking,
  createChangeTracking,
  type RequestAction,
} from '#/core/requests/changeTracking';
import {createReducer} from '#/core/store/createReducer';
import {casesOf} from './family';
import * as pages from './pages';
import * as actions from './socialActions';
import type {CommentsQuery} from './types';

/** Ids alone, by post. The records stand among the posts. */
export interface CommentsState extends ChangeTracking {
  /** What was written here comes first, and stays there; then all others by their time. */
  comments: Record<string, string[]>;
  pinnedComments: Record<string, string | null>;
  /** Of all posts. */
  writtenHere: string[];
  /** When each comment was written. */
  times: Record<string, number>;
  /** Up to which time the comments of each post have been read since its first page was last. */
  readTo: Record<string, number>;
  /** Whether what was read again of each post seems to end before one that was written here. */
  lacksOwn: Record<string, boolean>;
}

type State = Draft<CommentsState>;

const noComments = () => ({
  comments: {},
  pinnedComments: {},
  writtenHere: [],
  times: {},
  readTo: {},
  lacksOwn: {},
});
const initialState: CommentsState = {...noComments(), ...createChangeTracking()};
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

const timeOf = (state: State, id: string) => getOwn(state.times, id) ?? 0;

function noteTimes(state: State, items: pages.PostsPage): void {
  for (const {post} of pages.getPostItems(items))
    setOwn(state.times, post.id, post.created_at ?? 0);
}

/**
 * Up to which time a page tells all. The service may leave something out of any page, such as what a
 * blocked player has written, so only an empty one is the end.
 */
function endOf(state: State, page: string[]): number {
  const last = page.at(-1);
  return last ? timeOf(state, last) : Infinity;
}

function turnPage(
  state: State,
  call: RequestAction,
  page: string[],
  {postId, offset, limit = 0}: CommentsQuery,
): string[] {
  const from = offset ? (getOwn(state.readTo, postId) ?? Infinity) : -1;
  const to = endOf(state, page);
  const held = getOwn(state.comments, postId) ?? [];
  const spanned = held.filter(id => timeOf(state, id) > from && timeOf(state, id) <= to);
  const known = pages.turnPage(state, call, spanned, page, true);
  const ids = addIds(removeIds(held, removeIds(spanned, known)), known);
  if (page.length) setOwn(state.readTo, postId, to);
  else if (!offset) delete state.readTo[postId];
  const isOwnBeyond = (id: string) => timeOf(state, id) > to && state.writtenHere.includes(id);
  const seemsToEnd = spanned.length > 0 && page.length < limit;
  setOwn(state.lacksOwn, postId, seemsToEnd && held.some(isOwnBeyond));

  const others = removeIds(ids, state.writtenHere);
  others.sort((a, b) => timeOf(state, a) - timeOf(state, b));
  return addIds(removeIds(ids, others), others);
}

export const commentsReducer = createReducer(initialState, {
  ...asked(actions.fetchComments),
  ...answered(actions.fetchComments, (state, {results}, [query], call) => {
    if (pages.isPageOutdated(state, call)) return;
    const {postId} = query;
    const page = results?.result ?? [];
    noteTimes(state, results);
    const ids = turnPage(state, call, page, query);
    setOwn(state.comments, postId, ids);

    // The pinned one has its place among the others: a list that has passed it by has lost it.
    const pinned = getOwn(state.pinnedComments, postId) ?? '';
    const isPassed = timeOf(state, pinned) <= endOf(state, page);
    const isDue = page.includes(pinned) || (isPassed && !ids.includes(pinned));
    const dueIn = isDue ? postId : undefined;
    pages.readPins(state, call, state.pinnedComments, results, () => postId, dueIn);
  }),
  ...answered(actions.createComment, (state, sent, [{id: postId}]) => {
    const id = sent.result;
    noteTimes(state, sent);
    state.writtenHere = addIds([id], state.writtenHere);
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
      delete state.readTo[id];
      setPin(state, id, null);
    }
  },
  ...answered(actions.changeFilterSensitiveContentSetting, state => {
    Object.assign(state, noComments());
    pages.noteEmptied(state);
  }),
});
