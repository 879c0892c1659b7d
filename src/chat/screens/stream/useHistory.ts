import {useEffect, useEffectEvent, useState} from 'react';
import {shallowEqual} from 'react-redux';
import type {RootState} from '#/app/rootReducer';
import * as history from '#/chat/state/history/selectors';
import {loadMoreMessages} from '#/chat/state/history/thunks';
import type {WithChannelId} from '#/chat/state/ids';
import type {Message} from '#/chat/state/messages/types';
import {useAppDispatch, useAppSelector} from '#/core/store/hooks';
import {makeDecayer} from '#/core/time/backoff';
import {selectIsConnected} from '#/navigation/connection/chatConnection';
import {
  type DisplayedHistory,
  keepMessagesAfterReconnect,
  type LoadedHistory,
  showOnlyLoaded,
} from './displayedHistory';

/**
 * The page size for messages that are already on screen and must be loaded again. These pages can
 * be larger than usual, because they add few new rows.
 */
const RELOAD_PAGE_SIZE = 100;

const getRetryDelay = makeDecayer({size: 1000, decay: 2, maxSize: 60_000});

const selectLoadedHistory = (state: RootState, channel: WithChannelId): LoadedHistory => ({
  messages: history
    .selectContiguousMessageIds(state, channel)
    .map(id => state.messages[id] as Message),
  hasLoadedPage: history.selectHasLoadedHistoryPage(state, channel),
  isComplete: history.selectIsHistoryComplete(state, channel),
});

const isSameHistory = (a: LoadedHistory, b: LoadedHistory) =>
  a.hasLoadedPage === b.hasLoadedPage &&
  a.isComplete === b.isComplete &&
  a.messages.length === b.messages.length &&
  a.messages.every((message, index) => message === b.messages[index]);

function useDisplayedHistory(channelId: string) {
  const loaded = useAppSelector(state => selectLoadedHistory(state, {channelId}), isSameHistory);
  const [displayed, setDisplayed] = useState(() => showOnlyLoaded(loaded));
  if (displayed.loaded !== loaded) setDisplayed(keepMessagesAfterReconnect(displayed, loaded));
  const discardStaleMessages = () => setDisplayed(current => showOnlyLoaded(current.loaded));
  return [displayed, discardStaleMessages] as const;
}

/**
 * Returns how many messages the next page should contain, or 0 if no page is needed. Stale messages
 * were loaded before a reconnect and must be loaded again.
 */
function chooseNextPageSize(
  {loaded, staleMessages, isContiguous}: DisplayedHistory,
  shouldLoadOlder: boolean,
): number {
  if (loaded.isComplete) return 0;
  const hasNewestPage = loaded.hasLoadedPage && loaded.messages.length > 0;
  if (!hasNewestPage) return history.HISTORY_PAGE_SIZE;
  // Messages between the stale and the loaded messages are missing.
  if (!isContiguous) return RELOAD_PAGE_SIZE;
  if (!shouldLoadOlder) return 0;
  // A page also contains the oldest loaded message, so request one message more than there are
  // stale messages.
  const reloadSize = Math.min(staleMessages.length + 1, RELOAD_PAGE_SIZE);
  return Math.max(reloadSize, history.HISTORY_PAGE_SIZE);
}

export interface HistoryOptions extends WithChannelId {
  /** Returns whether the list is scrolled to the newest message. By default, always true. */
  isAtEnd?: () => boolean;
}

/**
 * Returns the messages to display, and requests those that are missing. Failed requests are
 * repeated with growing delays.
 */
export function useHistory({channelId, isAtEnd = () => true}: HistoryOptions) {
  const dispatch = useAppDispatch();
  const [displayed, discardStaleMessages] = useDisplayedHistory(channelId);
  const {isLoading, failures, isConnected} = useAppSelector(
    state => ({
      isLoading: history.selectIsLoadingHistory(state, {channelId}),
      failures: history.selectHistoryFailures(state, {channelId}),
      isConnected: selectIsConnected(state),
    }),
    shallowEqual,
  );
  const {loaded, staleMessages} = displayed;
  const oldestId = loaded.messages[0]?.id;
  const [loadOlderThanId, setLoadOlderThanId] = useState<string>();
  const shouldLoadOlder = oldestId !== undefined && loadOlderThanId === oldestId;
  const nextPageSize = chooseNextPageSize(displayed, shouldLoadOlder);
  const isMissingPage = nextPageSize > 0;
  const shouldLoad = Boolean(channelId) && isMissingPage && isConnected && !isLoading;
  const loadNextPage = () => void dispatch(loadMoreMessages({channelId, howMany: nextPageSize}));

  const loadMissing = useEffectEvent(() => {
    // After a reconnect, thousands of messages might be missing between the stale messages and the
    // newest page. If the user is at the newest message, discard the stale messages instead of
    // loading all messages in between.
    if (loaded.hasLoadedPage && !displayed.isContiguous && isAtEnd()) discardStaleMessages();
    else loadNextPage();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: further messages may be missing after each page, and after stale messages are discarded
  useEffect(() => {
    if (!shouldLoad) return;
    const timer = setTimeout(() => loadMissing(), failures && getRetryDelay(failures - 1));
    return () => clearTimeout(timer);
  }, [shouldLoad, nextPageSize, failures, oldestId]);

  return {
    messages: staleMessages.length > 0 ? [...staleMessages, ...loaded.messages] : loaded.messages,
    /** How many of the oldest messages must be loaded again after a reconnect. */
    staleMessageCount: staleMessages.length,
    isComplete: displayed.isComplete,
    isConnected,
    isLoading,
    hasFailed: failures > 0 && isMissingPage,
    /** Whether some messages after the oldest displayed message might be missing. */
    isMissingNewest: !loaded.hasLoadedPage || !displayed.isContiguous,
    canLoadOlder: isConnected && !loaded.isComplete,
    loadOlder: () => setLoadOlderThanId(oldestId),
    retry: loadNextPage,
  };
}
