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
import {type Bridged, bridgeGap, isOnlyStored, type Stored} from './bridgeGap';

/** Pages that bring back what is on screen already may be larger. */
const REFILL_SIZE = 100;

const pauseAfterFailure = makeDecayer({size: 1000, decay: 2, maxSize: 60_000});

const selectStored = (state: RootState, channel: WithChannelId): Stored => ({
  messages: history
    .selectGaplessMessageIds(state, channel)
    .map(id => state.messages[id] as Message),
  hasPage: history.selectHasRequestedHistory(state, channel),
  isComplete: history.selectIsHistoryComplete(state, channel),
});

const isSame = (a: Stored, b: Stored) =>
  a.hasPage === b.hasPage &&
  a.isComplete === b.isComplete &&
  a.messages.length === b.messages.length &&
  a.messages.every((message, place) => message === b.messages[place]);

function useBridged(channelId: string) {
  const stored = useAppSelector(state => selectStored(state, {channelId}), isSame);
  const [bridged, setBridged] = useState(() => isOnlyStored(stored));
  if (bridged.stored !== stored) setBridged(bridgeGap(bridged, stored));
  const letGo = () => setBridged(now => isOnlyStored(now.stored));
  return [bridged, letGo] as const;
}

/**
 * How many messages the reader lacks: the newest, those of a gap, or older ones that they come near.
 * What is on screen from before a gap counts as loaded until then.
 */
function countMissing({stored, held, isGapless}: Bridged, wantsOlder: boolean): number {
  if (stored.isComplete) return 0;
  if (!stored.hasPage || stored.messages.length === 0) return history.PAGE_SIZE;
  if (!isGapless) return REFILL_SIZE;
  // A page holds the message at which it ends.
  return wantsOlder ? Math.min(Math.max(held.length + 1, history.PAGE_SIZE), REFILL_SIZE) : 0;
}

export interface Reading extends WithChannelId {
  /** Whether the reader follows the newest message, as who opens a chat does. */
  isAtEnd?: () => boolean;
}

/**
 * The messages of a channel on screen. What the reader lacks is asked for here, for whatever reason
 * it is missing, and again after a growing pause until it has come.
 */
export function useHistory({channelId, isAtEnd = () => true}: Reading) {
  const dispatch = useAppDispatch();
  const [bridged, letGo] = useBridged(channelId);
  const {isLoading, failures, isConnected} = useAppSelector(
    state => ({
      isLoading: history.selectIsLoadingHistory(state, {channelId}),
      failures: history.selectHistoryFailures(state, {channelId}),
      isConnected: selectIsConnected(state),
    }),
    shallowEqual,
  );
  const {stored, held} = bridged;
  const oldestId = stored.messages[0]?.id;
  const [wantedBefore, setWantedBefore] = useState<string>();
  const howMany = countMissing(bridged, oldestId !== undefined && wantedBefore === oldestId);
  const isDue = Boolean(channelId) && howMany > 0 && isConnected && !isLoading;

  const ask = useEffectEvent(() => {
    // Between the last page and what was on screen before may lie thousands of messages.
    if (stored.hasPage && !bridged.isGapless && isAtEnd()) letGo();
    else dispatch(loadMoreMessages({channelId, howMany}));
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each page may leave another one missing, and so may letting go
  useEffect(() => {
    if (!isDue) return;
    const timer = setTimeout(() => ask(), failures && pauseAfterFailure(failures - 1));
    return () => clearTimeout(timer);
  }, [isDue, howMany, failures, oldestId]);

  return {
    messages: held.length > 0 ? [...held, ...stored.messages] : stored.messages,
    /** So many of them, the oldest, are still to be loaded anew. */
    heldCount: held.length,
    isComplete: bridged.isComplete,
    isConnected,
    isLoading,
    hasFailed: failures > 0 && howMany > 0,
    /** Not only older ones than those that are shown. */
    lacksNewest: !stored.hasPage || !bridged.isGapless,
    canLoadOlder: isConnected && !stored.isComplete,
    loadOlder: () => setWantedBefore(oldestId),
    retry: () => void dispatch(loadMoreMessages({channelId, howMany})),
  };
}
