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
const placeOf = (itemId: string) => `place ${itemId}`;
const pinOf = (listId: string) => `pin ${listId}`;
const ALL_LISTS = 'lists';

type State = Draft<ChangeTracking>;
type Pins = Record<string, string | null>;
export type PostsPage = NormalizedPosts<unknown> | null;

export const getPostItems = (
  items: PostsPage,
): {post: PostRecord; interaction: PostInteraction}[] => Object.values(items?.entities.posts ?? {});

/** These were put into lists, or taken out. */
export function noteMoved(state: State, ...ids: string[]): void {
  for (const id of ids) trackChange(state, placeOf(id));
}
export const notePinned = (state: State, listId: string) => trackChange(state, pinOf(listId));
export const noteEmptied = (state: State) => trackChange(state, ALL_LISTS);

/** The lists were emptied since this page was asked for, and may not hold all of it any more. */
export const isPageOutdated = (state: State, call: RequestAction) =>
  isResponseOutdated(state, call, ALL_LISTS);

/**
 * What a list holds once a page has come. The first page begins it anew, so what that lacks has gone;
 * a later one goes on. Only of what was moved since the page was asked for does the list know more.
 */
export function turnPage(
  state: State,
  call: RequestAction,
  held: readonly string[] | undefined,
  page: readonly string[],
  isFirst: boolean,
): string[] {
  const isMoved = (id: string) => isResponseOutdated(state, call, placeOf(id));
  return addIds(
    isFirst ? held?.filter(isMoved) : held,
    page.filter(id => !isMoved(id)),
  );
}

/**
 * Keeps the pins as a page tells them. An item says whether it is the pinned one of its list; of two
 * that do, the first is. `dueIn` names a list whose pinned item this page holds, if there still is one.
 */
export function readPins(
  state: State,
  call: RequestAction,
  pins: Pins,
  items: PostsPage,
  listOf: (post: PostRecord) => string | undefined,
  dueIn?: string,
): void {
  const isLate = (key: string) => isResponseOutdated(state, call, key);
  if (dueIn && !isLate(pinOf(dueIn))) delete pins[dueIn];
  for (const {post, interaction} of getPostItems(items).reverse()) {
    const listId = listOf(post);
    if (!listId || isLate(pinOf(listId)) || isLate(placeOf(post.id))) continue;
    if (interaction.pinned) setOwn<string | null>(pins, listId, post.id);
    // One that says nothing may have come with another list.
    else if (interaction.pinned === false && pins[listId] === post.id) delete pins[listId];
  }
}
