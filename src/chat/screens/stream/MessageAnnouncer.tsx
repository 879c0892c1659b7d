import {useEffect, useEffectEvent, useRef, useState} from 'react';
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
import {announceToScreenReader} from '#/platform/screenReader';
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
 * Returns the latest new message from somebody else. Pages of history and reconnects also add older
 * messages, so a message counts as new only if its time is later than that of all previous messages.
 */
function useNewMessage({channelId}: WithChannelId): Message | undefined {
  const hasLoadedPage = useAppSelector(state => selectHasLoadedHistoryPage(state, {channelId}));
  const newestMessage = useAppSelector(state => selectChannelNewestMessage(state, {channelId}));
  const userId = useAppSelector(selectCurrentUserId);
  const lastKnownTime = useRef<number>(undefined);
  const [newMessage, setNewMessage] = useState<Message>();
  useEffect(() => {
    if (!hasLoadedPage) return;
    const time = newestMessage ? normalizeEpoch(newestMessage.timestamp) : 0;
    const previousTime = lastKnownTime.current;
    lastKnownTime.current = Math.max(time, previousTime ?? 0);
    const isNew = previousTime !== undefined && time > previousTime;
    const isFromOtherUser = newestMessage?.from !== userId;
    if (isNew && isFromOtherUser && !newestMessage?.eventType) setNewMessage(newestMessage);
  }, [hasLoadedPage, newestMessage, userId]);
  return newMessage;
}

/**
 * Lets screen readers announce each new message and its author. Render this only while the user is
 * reading the channel.
 */
export function MessageAnnouncer({channelId}: WithChannelId) {
  const {formatMessage} = useIntl();
  const newMessage = useDebouncedProp(useNewMessage({channelId}), DEBOUNCE_MS);
  const {id, from, body, upload} = newMessage ?? {};
  useEnsureVCard(from);
  const nickname = useAppSelector(state => from && selectNickname(state, {userId: from}));
  const text = body ? parsePreview(undefined, xmlUnescape(body)) : '';
  const imageLabel = upload?.src ? formatMessage(sharedMessages.image) : '';
  useScreenReaderAnnouncement(nickname && [nickname, ', ', text || imageLabel], id);
  return null;
}

/**
 * Lets screen readers announce when the user's messages fail. Render this while the channel is
 * open, even if the app is in the background. Messages that fail there are announced after the
 * return if they are still undelivered.
 */
export function FailureAnnouncer({channelId}: WithChannelId) {
  const {formatMessage} = useIntl();
  const failedIds = useAppSelector(
    state => Object.keys(selectFailedMessages(state, {channelId}) ?? {}),
    shallowEqual,
  );
  const isInBackground = useAppState() === 'background';
  /** The failures that were announced, or that are older than this component. */
  const knownIds = useRef(failedIds);
  const announce = useEffectEvent(() =>
    announceToScreenReader(formatMessage(sharedMessages.failedToSend), false),
  );
  useEffect(() => {
    if (isInBackground) return;
    // A message that is sent again is no longer known, because it can fail again.
    knownIds.current = knownIds.current.filter(id => failedIds.includes(id));
    if (failedIds.length === knownIds.current.length) return;
    const timer = setTimeout(() => {
      knownIds.current = failedIds;
      announce();
    }, FAILURE_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isInBackground, failedIds]);
  return null;
}
