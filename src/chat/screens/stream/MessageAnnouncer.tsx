import {useEffect, useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {shallowEqual} from 'react-redux';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {makePreviewParser} from '#/chat/screens/parser/parsers';
import {selectHasLoadedHistoryPage} from '#/chat/state/history/selectors';
import type {WithChannelId} from '#/chat/state/ids';
import {normalizeEpoch} from '#/chat/state/messages/normalizeEpoch';
import {selectChannelNewestMessage, selectFailedMessages} from '#/chat/state/messages/selectors';
import type {Message} from '#/chat/state/messages/types';
import {useEnsureVCard} from '#/chat/state/vCards/hooks';
import {selectNickname} from '#/chat/state/vCards/selectors';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {useAppState} from '#/core/device/useAppState';
import {useDebouncedProp} from '#/core/hooks/useDebounce';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';

/** If several messages arrive within this time, only the last one is announced. */
const DEBOUNCE_MS = 500;
/**
 * After the app returns from the background, it needs this time to reconnect and to find out that a
 * message was delivered after all.
 */
const FAILURE_DELAY_MS = 3000;

const parsePreview = makePreviewParser();

/**
 * While the user is reading the channel, returns the latest new message from somebody else. Pages
 * of history and reconnects also add older messages, so a message counts as new only if its time is
 * later than that of all previous messages.
 */
function useNewMessage({channelId}: WithChannelId, isBeingRead: boolean): Message | undefined {
  const hasLoadedPage = useAppSelector(state => selectHasLoadedHistoryPage(state, {channelId}));
  const newestMessage = useAppSelector(state => selectChannelNewestMessage(state, {channelId}));
  const userId = useAppSelector(selectCurrentUserId);
  const lastKnownTime = useRef<number>(undefined);
  const [newMessage, setNewMessage] = useState<Message>();
  useEffect(() => {
    if (!isBeingRead) {
      lastKnownTime.current = undefined;
      setNewMessage(undefined);
      return;
    }
    if (!hasLoadedPage) return;
    const time = newestMessage ? normalizeEpoch(newestMessage.timestamp) : 0;
    const previousTime = lastKnownTime.current;
    lastKnownTime.current = Math.max(time, previousTime ?? 0);
    const isNew = previousTime !== undefined && time > previousTime;
    const isFromOtherUser = newestMessage?.from !== userId;
    if (isNew && isFromOtherUser && !newestMessage?.eventType) setNewMessage(newestMessage);
  }, [isBeingRead, hasLoadedPage, newestMessage, userId]);
  return newMessage;
}

/**
 * Counts how often the user's messages have failed while the channel was open. If a message fails
 * while the app is in the background, it counts only if it is still undelivered after the return.
 */
function useFailureCount({channelId}: WithChannelId, isOpen: boolean): number {
  const failedIds = useAppSelector(
    state => Object.keys(selectFailedMessages(state, {channelId}) ?? {}),
    shallowEqual,
  );
  const isInBackground = useAppState() === 'background';
  const knownIds = useRef<string[]>(undefined);
  const [failureCount, setFailureCount] = useState(0);
  useEffect(() => {
    if (isInBackground) return;
    if (!isOpen) {
      knownIds.current = undefined;
      return;
    }
    // All messages that had failed before the channel was opened are known. A message that is sent
    // again is no longer known, because it can fail again.
    knownIds.current = knownIds.current?.filter(id => failedIds.includes(id)) ?? failedIds;
    const hasNewFailure = failedIds.length > knownIds.current.length;
    if (!hasNewFailure) return;
    const timer = setTimeout(() => {
      knownIds.current = failedIds;
      setFailureCount(count => count + 1);
    }, FAILURE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isInBackground, isOpen, failedIds]);
  return failureCount;
}

/**
 * Lets screen readers announce each new message and its author, and each failure to send a message.
 */
export function MessageAnnouncer({
  channelId,
  isOpen,
  isBeingRead,
}: WithChannelId & {isOpen: boolean; isBeingRead: boolean}) {
  const {formatMessage} = useIntl();
  const newMessage = useDebouncedProp(useNewMessage({channelId}, isBeingRead), DEBOUNCE_MS);
  const {id, from, body, upload} = newMessage ?? {};
  useEnsureVCard(from);
  const nickname = useAppSelector(state => from && selectNickname(state, {userId: from}));
  const text = body ? parsePreview(undefined, xmlUnescape(body)) : '';
  const imageLabel = upload?.src ? formatMessage(sharedMessages.image) : '';
  useScreenReaderAnnouncement(nickname && [nickname, ', ', text || imageLabel], id);
  const failureCount = useFailureCount({channelId}, isOpen);
  useScreenReaderAnnouncement(
    failureCount > 0 && formatMessage(sharedMessages.failedToSend),
    failureCount,
  );
  return null;
}
