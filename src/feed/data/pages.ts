import type {Draft} from '@reduxjs/toolkit';
import {addIds} from '#/core/lists';
import {setOwn} from '#/core/records';
import {
  type ChangeTracking,
  isResponseOutdated,
  type RequestAction,
  trackChange,
} from '#/core/requests/changeTracking';
import type {NormalizedPosts, PostInteraction, PostRecord} from './types';

// Feeds and the comments of posts are lists of one make: loaded by pages, written into, tidied up and
// pinned. What happens to them here is noted under these keys, so that no late page undoes it.
const getPositionKey = (itemId: string) => `place ${itemId}`;
const getPinKey = (listId: string) => `pin ${listId}`;
const ALL_LISTS_KEY = 'lists';

type State = Draft<ChangeTracking>;
type Pins = Record<string, string | null>;
export type PostsPage = NormalizedPosts<unknown> | null;

export const getPostItems = (
  items: PostsPage,
): {post: PostRecord; interaction: PostInteraction}[] => Object.values(items?.entities.posts ?? {});

/** These were put into lists, or taken out. */
export function trackMovedItems(state: State, ...ids: string[]): void {
  for (const id of ids) trackChange(state, getPositionKey(id));
}
export const trackPinChange = (state: State, listId: string) =>
  trackChange(state, getPinKey(listId));
export const trackClearedLists = (state: State) => trackChange(state, ALL_LISTS_KEY);

/** The lists were emptied since this page was asked for, and may not hold all of it any more. */
export const isPageOutdated = (state: State, requestAction: RequestAction) =>
  isResponseOutdated(state, requestAction, ALL_LISTS_KEY);

/**
 * What a list holds once a page has come. The first page begins it anew, so what that lacks has gone;
 * a later one goes on. Only of what was moved since the page was asked for does the list know more.
 */
export function mergePage(
  state: State,
  requestAction: RequestAction,
  storedIds: readonly string[] | undefined,
  pageIds: readonly string[],
  isFirst: boolean,
): string[] {
  const hasMovedSinceRequest = (id: string) =>
    isResponseOutdated(state, requestAction, getPositionKey(id));
  return addIds(
    isFirst ? storedIds?.filter(hasMovedSinceRequest) : storedIds,
    pageIds.filter(id => !hasMovedSinceRequest(id)),
  );
}

/**
 * Keeps the pins as a page tells them. An item says whether it is the pinned one of its list; of two
 * that do, the first is. `resetPinListId` names a list whose pinned item this page holds, if there still is one.
 */
export function updatePins(
  state: State,
  requestAction: RequestAction,
  pins: Pins,
  items: PostsPage,
  getListId: (post: PostRecord) => string | undefined,
  resetPinListId?: string,
): void {
  const isOutdated = (key: string) => isResponseOutdated(state, requestAction, key);
  if (resetPinListId && !isOutdated(getPinKey(resetPinListId))) delete pins[resetPinListId];
  for (const {post, interaction} of getPostItems(items).reverse()) {
    const listId = getListId(post);
    if (!listId || isOutdated(getPinKey(listId)) || isOutdated(getPositionKey(post.id))) continue;
    if (interaction.pinned) setOwn<string | null>(pins, listId, post.id);
    // One that says nothing may have come with another list.
    else if (interaction.pinned === false && pins[listId] === post.id) delete pins[listId];
  }
}
