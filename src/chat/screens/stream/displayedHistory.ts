import {isEarlierArchiveId} from '#/chat/state/messages/archiveIds';
import type {Message} from '#/chat/state/messages/types';

/** What the store has of a channel. */
export interface LoadedHistory {
  /** Oldest first. */
  messages: readonly Message[];
  /** A page of history has come since the connection began. */
  hasLoadedPage: boolean;
  isComplete: boolean;
}

export interface DisplayedHistory {
  loaded: LoadedHistory;
  /** Older than all that is stored: on screen before a reconnection, and not loaded again yet. */
  staleMessages: readonly Message[];
  /** Nothing was said between those that are held and those that are stored. */
  isContiguous: boolean;
  /** What is shown begins with the channel's first message. */
  isComplete: boolean;
}

export const showOnlyLoaded = (loaded: LoadedHistory): DisplayedHistory => ({
  loaded,
  staleMessages: [],
  isContiguous: true,
  isComplete: loaded.isComplete,
});

/**
 * A reconnection empties the store. The reader keeps what they had, and their place in it, until
 * the pages that are loaded anew have reached back as far.
 */
export function keepMessagesAfterReconnect(
  previous: DisplayedHistory,
  loaded: LoadedHistory,
): DisplayedHistory {
  const {hasLoadedPage: hadLoadedPage, messages: previousMessages} = previous.loaded;
  const wasEmptied = !loaded.hasLoadedPage && (hadLoadedPage || loaded.messages.length === 0);
  // The first page may hold fewer than have come live.
  const hasShrunk =
    loaded.hasLoadedPage && !hadLoadedPage && loaded.messages.length < previousMessages.length;
  const hasReconnected = wasEmptied || hasShrunk;
  const displayedMessages = hasReconnected
    ? [...previous.staleMessages, ...previousMessages]
    : previous.staleMessages;
  const loadedIds = new Set(loaded.messages.map(({id}) => id));
  const overlapIndex = displayedMessages.findIndex(({id}) => loadedIds.has(id));
  const [oldestLoadedId] = loadedIds;
  // What a page has left out was deleted.
  const staleMessages = (
    overlapIndex < 0 ? displayedMessages : displayedMessages.slice(0, overlapIndex)
  ).filter(({id}) => !isEarlierArchiveId(oldestLoadedId ?? '', id));
  if (loaded.isComplete || (loaded.hasLoadedPage && staleMessages.length === 0))
    return showOnlyLoaded(loaded);
  const isContiguous =
    (!hasReconnected && previous.isContiguous) || (loaded.hasLoadedPage && overlapIndex >= 0);
  return {loaded, staleMessages, isContiguous, isComplete: previous.isComplete};
}
