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
   * Messages that were loaded before a reconnect and are still displayed. They are older than all
   * messages that were loaded after the reconnect.
   */
  staleMessages: readonly Message[];
  /** False if messages might be missing between `staleMessages` and the loaded messages. */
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
 * Whether the store has lost messages that were loaded before, for example because of a reconnect.
 */
function hasLostMessages(previous: LoadedHistory, loaded: LoadedHistory): boolean {
  if (!loaded.hasLoadedPage) return previous.hasLoadedPage || loaded.messages.length === 0;
  // When the first page of history arrives, `selectContiguousMessageIds` hides all messages that
  // are older than this page. These messages count as lost.
  return !previous.hasLoadedPage && loaded.messages.length < previous.messages.length;
}

/**
 * Keeps the displayed messages when a reconnect empties the store, so that users don't lose their
 * place. Each page that is loaded again replaces the old messages from the same time.
 */
export function keepMessagesAfterReconnect(
  previous: DisplayedHistory,
  loaded: LoadedHistory,
): DisplayedHistory {
  const hasReconnected = hasLostMessages(previous.loaded, loaded);
  const oldMessages = hasReconnected
    ? [...previous.staleMessages, ...previous.loaded.messages]
    : previous.staleMessages;
  const loadedIds = new Set(loaded.messages.map(({id}) => id));
  const overlapIndex = oldMessages.findIndex(({id}) => loadedIds.has(id));
  const hasOverlap = overlapIndex >= 0;
  const oldestLoadedId = loaded.messages[0]?.id ?? '';
  // Keep only the messages that are older than the loaded ones.
  const staleMessages = oldMessages
    .slice(0, hasOverlap ? overlapIndex : undefined)
    // Remove messages that are newer than the oldest loaded message but aren't loaded, because
    // these messages were deleted.
    .filter(({id}) => !isEarlierArchiveId(oldestLoadedId, id));
  if (loaded.isComplete || (loaded.hasLoadedPage && staleMessages.length === 0))
    return showOnlyLoaded(loaded);
  const wasContiguous = previous.isContiguous && !hasReconnected;
  const isContiguous = wasContiguous || (loaded.hasLoadedPage && hasOverlap);
  return {loaded, staleMessages, isContiguous, isComplete: previous.isComplete};
}
