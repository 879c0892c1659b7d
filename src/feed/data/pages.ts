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

// The slices for feeds and for comments share these helpers. Both load their lists in pages while
// the user adds, removes and pins items. These changes are tracked under the following keys, so
// that an outdated page can't undo them.
const getPositionKey = (itemId: string) => `place ${itemId}`;
const getPinKey = (listId: string) => `pin ${listId}`;
const ALL_LISTS_KEY = 'lists';

type State = Draft<ChangeTracking>;
type Pins = Record<string, string | null>;
export type PostsPage = NormalizedPosts<unknown> | null;

export const getPostItems = (
  items: PostsPage,
): {post: PostRecord; interaction: PostInteraction}[] => Object.values(items?.entities.posts ?? {});

/**
 * Tracks that items were added to lists or removed. Otherwise, an outdated page could undo this.
 */
export function trackAddedOrRemovedItems(state: State, ...ids: string[]): void {
  for (const id of ids) trackChange(state, getPositionKey(id));
}
export const trackPinChange = (state: State, listId: string) =>
  trackChange(state, getPinKey(listId));
export const trackClearedLists = (state: State) => trackChange(state, ALL_LISTS_KEY);

/**
 * Whether all lists were cleared after this page was requested. This happens when the filter for
 * sensitive content changes, so the page might contain the wrong posts.
 */
export const isPageOutdated = (state: State, requestAction: RequestAction) =>
  isResponseOutdated(state, requestAction, ALL_LISTS_KEY);

/**
 * Returns the item IDs of a list after a page was loaded. The first page replaces the list, and
 * later pages are appended. Items that were added or removed after the request stay as they are,
 * because the page doesn't know about these changes.
 */
export function mergePage(
  state: State,
  requestAction: RequestAction,
  storedIds: readonly string[] | undefined,
  pageIds: readonly string[],
  isFirst: boolean,
): string[] {
  const hasChangedSinceRequest = (id: string) =>
    isResponseOutdated(state, requestAction, getPositionKey(id));
  return addIds(
    isFirst ? storedIds?.filter(hasChangedSinceRequest) : storedIds,
    pageIds.filter(id => !hasChangedSinceRequest(id)),
  );
}

/** Removes the stored pin of a list, unless the pin has changed since the request. */
export function clearPin(
  state: State,
  requestAction: RequestAction,
  pins: Pins,
  listId: string,
): void {
  if (!isResponseOutdated(state, requestAction, getPinKey(listId))) delete pins[listId];
}

/**
 * Updates the pinned item of each list from the items of a page. If several items of a list are
 * marked as pinned, the first one counts.
 */
export function updatePins(
  state: State,
  requestAction: RequestAction,
  pins: Pins,
  items: PostsPage,
  getListId: (post: PostRecord) => string | undefined,
): void {
  const isOutdated = (key: string) => isResponseOutdated(state, requestAction, key);
  for (const {post, interaction} of getPostItems(items).reverse()) {
    const listId = getListId(post);
    if (!listId || isOutdated(getPinKey(listId)) || isOutdated(getPositionKey(post.id))) continue;
    if (interaction.pinned) setOwn<string | null>(pins, listId, post.id);
    // If the item has no `pinned` field, keep the stored pin. Some feeds return items without this
    // field.
    else if (interaction.pinned === false && pins[listId] === post.id) delete pins[listId];
  }
}
