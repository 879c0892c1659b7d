import type {Draft} from '@reduxjs/toolkit';
import {addIds, removeIds} from '#/core/lists';
import {getOwn, setOwn} from '#/core/records';
import {
  type ChangeTracking,
  createChangeTracking,
  type RequestAction,
} from '#/core/requests/changeTracking';
import {createReducer} from '#/core/store/createReducer';
import {createRequestCases} from './createRequestActions';
import * as pages from './pages';
import * as actions from './socialActions';
import type {CommentsQuery} from './types';

/** The order of each post's comments. The comments themselves are stored in the `posts` slice. */
export interface CommentsState extends ChangeTracking {
  /**
   * Comment IDs by post ID. Comments that were written on this device come first. The others follow
   * from old to new.
   */
  comments: Record<string, string[]>;
  pinnedComments: Record<string, string | null>;
  /** The IDs of the comments that were written on this device, for all posts. */
  createdHereIds: string[];
  createdAtById: Record<string, number>;
  /** By post ID: the creation time of the last loaded comment. The next page starts there. */
  loadedUntil: Record<string, number>;
  /**
   * By post ID: whether to load one more page, to find out if a comment from this device was
   * deleted. This is necessary if the last page seems to be loaded, but no page contained the
   * comment.
   */
  hasUnloadedOwnComment: Record<string, boolean>;
}

type State = Draft<CommentsState>;

const createEmptyComments = () => ({
  comments: {},
  pinnedComments: {},
  createdHereIds: [],
  createdAtById: {},
  loadedUntil: {},
  hasUnloadedOwnComment: {},
});
const initialState: CommentsState = {...createEmptyComments(), ...createChangeTracking()};
const {onRequest, onSuccess, onNotFound} = createRequestCases<CommentsState>();

function removeFromLists(state: State, ids: string[]): void {
  pages.trackAddedOrRemovedItems(state, ...ids);
  for (const [postId, listedIds] of Object.entries(state.comments)) {
    if (ids.some(id => listedIds.includes(id))) state.comments[postId] = removeIds(listedIds, ids);
  }
  for (const [postId, id] of Object.entries(state.pinnedComments)) {
    if (id && ids.includes(id)) delete state.pinnedComments[postId];
  }
}

function setPinnedComment(state: State, postId: string, commentId: string | null): void {
  setOwn(state.pinnedComments, postId, commentId);
  pages.trackPinChange(state, postId);
}

const getCreatedAt = (state: State, id: string) => getOwn(state.createdAtById, id) ?? 0;

function storeCreationTimes(state: State, items: pages.PostsPage): void {
  for (const {post} of pages.getPostItems(items))
    setOwn(state.createdAtById, post.id, post.created_at ?? 0);
}

/**
 * Returns the creation time of a page's last comment. Up to this time, the page contains all
 * comments. Returns `Infinity` for an empty page, because only an empty page proves that no more
 * comments follow. Any other page can be incomplete, because the server omits some comments, such
 * as those of blocked players.
 */
function getPageEndTime(state: State, pageIds: string[]): number {
  const lastId = pageIds.at(-1);
  return lastId ? getCreatedAt(state, lastId) : Infinity;
}

/**
 * Sorts comments from old to new. Comments that were written on this device stay first, and their
 * order stays the same.
 */
function sortComments(state: State, ids: string[]): string[] {
  const otherIds = removeIds(ids, state.createdHereIds);
  otherIds.sort((a, b) => getCreatedAt(state, a) - getCreatedAt(state, b));
  return [...removeIds(ids, otherIds), ...otherIds];
}

/**
 * Adds a loaded page to the stored comments of a post and returns the resulting IDs. Removes stored
 * comments that were created in the page's time range but aren't on the page, because they were
 * deleted on the server.
 */
function mergeCommentsPage(
  state: State,
  requestAction: RequestAction,
  pageIds: string[],
  {postId, offset, limit = 0}: CommentsQuery,
): string[] {
  const storedIds = getOwn(state.comments, postId) ?? [];
  // The page covers all comments that were created after `rangeStart` and up to `rangeEnd`.
  const rangeStart = offset ? (getOwn(state.loadedUntil, postId) ?? Infinity) : -1;
  const rangeEnd = getPageEndTime(state, pageIds);
  if (pageIds.length) setOwn(state.loadedUntil, postId, rangeEnd);
  else if (!offset) delete state.loadedUntil[postId];

  const storedIdsInRange = storedIds.filter(
    id => getCreatedAt(state, id) > rangeStart && getCreatedAt(state, id) <= rangeEnd,
  );
  const isProbablyLastPage = storedIdsInRange.length > 0 && pageIds.length < limit;
  const hasOwnCommentAfterRange = storedIds.some(
    id => getCreatedAt(state, id) > rangeEnd && state.createdHereIds.includes(id),
  );
  setOwn(state.hasUnloadedOwnComment, postId, isProbablyLastPage && hasOwnCommentAfterRange);

  // With `true`, the page replaces all stored comments in its time range instead of adding to them.
  const newIdsInRange = pages.mergePage(state, requestAction, storedIdsInRange, pageIds, true);
  const deletedIds = removeIds(storedIdsInRange, newIdsInRange);
  return sortComments(state, addIds(removeIds(storedIds, deletedIds), newIdsInRange));
}

export const commentsReducer = createReducer(initialState, {
  ...onRequest(actions.fetchComments),
  ...onSuccess(actions.fetchComments, (state, {results}, [query], requestAction) => {
    if (pages.isPageOutdated(state, requestAction)) return;
    const {postId} = query;
    const pageIds = results?.result ?? [];
    storeCreationTimes(state, results);
    const ids = mergeCommentsPage(state, requestAction, pageIds, query);
    setOwn(state.comments, postId, ids);

    // Clear the stored pin if this page contains the pinned comment. If the comment is still
    // pinned, `updatePins` stores the pin again. Also clear the pin if the comment is missing from
    // the loaded part of the list. In this case, the comment was deleted.
    const pinnedId = getOwn(state.pinnedComments, postId) ?? '';
    const isInLoadedRange = getCreatedAt(state, pinnedId) <= getPageEndTime(state, pageIds);
    if (pageIds.includes(pinnedId) || (isInLoadedRange && !ids.includes(pinnedId)))
      pages.clearPin(state, requestAction, state.pinnedComments, postId);
    pages.updatePins(state, requestAction, state.pinnedComments, results, () => postId);
  }),
  ...onSuccess(actions.createComment, (state, response, [{id: postId}]) => {
    const id = response.result;
    storeCreationTimes(state, response);
    state.createdHereIds = addIds([id], state.createdHereIds);
    setOwn(state.comments, postId, addIds([id], getOwn(state.comments, postId) ?? []));
    pages.trackAddedOrRemovedItems(state, id);
  }),
  ...onSuccess(actions.removeComment, (state, _, [, id]) => removeFromLists(state, [id])),
  ...onNotFound(actions.removeComment, (state, [, id]) => removeFromLists(state, [id])),
  ...onSuccess(actions.pinComment, (state, _, [postId, id]) => setPinnedComment(state, postId, id)),
  ...onSuccess(actions.unpinComment, (state, _, [postId]) => setPinnedComment(state, postId, null)),
  ...onSuccess(actions.reportPost, (state, _, [{entityId, entityType}]) => {
    if (entityType === 'comment') removeFromLists(state, [entityId]);
  }),
  [actions.deletePosts.type](state, ids: string[]) {
    removeFromLists(state, ids);
    for (const id of ids) {
      delete state.comments[id];
      delete state.loadedUntil[id];
      setPinnedComment(state, id, null);
    }
  },
  ...onSuccess(actions.changeFilterSensitiveContentSetting, state => {
    Object.assign(state, createEmptyComments());
    pages.trackClearedLists(state);
  }),
});
