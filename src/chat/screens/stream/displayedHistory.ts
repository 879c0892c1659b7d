import {isEarlierArchiveId} from '#/chat/state/messages/archiveIds';
import type {Message} from '#/chat/state/messages/types';

/** The part of a channel's history that is in the store. */
export interface LoadedHistory {
  /** Oldest first. */
  messages: readonly Message[];
  /** Whether a page of history has arrived since the last connect or reconnect. */
  hasLoadedPage: boolean;
  isComplete: boolean;
}

export interface DisplayedHistory {
  loaded: LoadedHistory;
  /**
   * Messages that were on screen before a reconnect, and are older than all messages that were
   * loaded since.
   */
  staleMessages: readonly Message[];
  /** False if messages may be missing between `staleMessages` and the loaded messages. */
  isContiguous: boolean;
  /** Whether the displayed messages begin with the channel's first message. */
  isComplete: boolean;
}

export const showOnlyLoaded = (loaded: LoadedHistory): DisplayedHistory => ({
  loaded,
  staleMessages: [],
  isContiguous: true,
  isComplete: loaded.isComplete,
});

/**
 * Keeps the displayed messages when a reconnect empties the store, so that users don't lose their
 * place. The messages are replaced as the pages are loaded again.
 */
export function keepMessagesAfterReconnect(
  previous: DisplayedHistory,
  loaded: LoadedHistory,
): DisplayedHistory {
  const {hasLoadedPage: hadLoadedPage, messages: previousMessages} = previous.loaded;
  const wasEmptied = !loaded.hasLoadedPage && (hadLoadedPage || loaded.messages.length === 0);
  // The first page can have fewer messages than had arrived before. Keep those on screen too.
  const hasShrunk =
    loaded.hasLoadedPage && !hadLoadedPage && loaded.messages.length < previousMessages.length;
  const hasReconnected = wasEmptied || hasShrunk;
  const displayedMessages = hasReconnected
    ? [...previous.staleMessages, ...previousMessages]
    : previous.staleMessages;
  const loadedIds = new Set(loaded.messages.map(({id}) => id));
  const overlapIndex = displayedMessages.findIndex(({id}) => loadedIds.has(id));
  const [oldestLoadedId] = loadedIds;
  // Messages that are missing from the loaded pages were deleted, so don't keep them.
  const staleMessages = (
    overlapIndex < 0 ? displayedMessages : displayedMessages.slice(0, overlapIndex)
  ).filter(({id}) => !isEarlierArchiveId(oldestLoadedId ?? '', id));
  if (loaded.isComplete || (loaded.hasLoadedPage && staleMessages.length === 0))
    return showOnlyLoaded(loaded);
  const isContiguous =
    (!hasReconnected && previous.isContiguous) || (loaded.hasLoadedPage && overlapIndex >= 0);
  return {loaded, staleMessages, isContiguous, isComplete: previous.isComplete};
}
