import {useEffect, useRef, useState} from 'react';
import {useIntl} from 'react-intl';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {makePreviewParser} from '#/chat/screens/parser/parsers';
import {selectHasRequestedHistory} from '#/chat/state/history/selectors';
import type {WithChannelId} from '#/chat/state/ids';
import {normalizeEpoch} from '#/chat/state/messages/normalizeEpoch';
import {selectChannelNewestMessage} from '#/chat/state/messages/selectors';
import type {Message} from '#/chat/state/messages/types';
import {useEnsureVCard} from '#/chat/state/vCards/hooks';
import {selectNickname} from '#/chat/state/vCards/selectors';
import {xmlUnescape} from '#/chat/state/xmlTemplate';
import {useDebouncedProp} from '#/core/hooks/useDebounce';
import {useAppSelector} from '#/core/store/hooks';
import {sharedMessages} from '#/l10n/sharedMessages';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';

/** Of messages that come closer together only the last is said. */
const REST_MS = 500;

const parsePreview = makePreviewParser();

/**
 * The newest message of somebody else that has come while the channel is being read. Only the
 * server's times are compared: a page of history brings old messages, and a reconnection the same
 * ones again.
 */
function useNews({channelId}: WithChannelId, isBeingRead: boolean): Message | undefined {
  const hasPage = useAppSelector(state => selectHasRequestedHistory(state, {channelId}));
  const newest = useAppSelector(state => selectChannelNewestMessage(state, {channelId}));
  const userId = useAppSelector(selectCurrentUserId);
  const knownUpTo = useRef<number>(undefined);
  const [news, setNews] = useState<Message>();
  useEffect(() => {
    if (!isBeingRead) {
      knownUpTo.current = undefined;
      setNews(undefined);
      return;
    }
    if (!hasPage) return;
    const time = newest ? normalizeEpoch(newest.timestamp) : 0;
    const isNew = time > (knownUpTo.current ?? Infinity);
    if (isNew && newest?.from !== userId && !newest?.eventType) setNews(newest);
    knownUpTo.current = Math.max(time, knownUpTo.current ?? 0);
  }, [isBeingRead, hasPage, newest, userId]);
  return news;
}

/** Says who writes what, to those who hear the screen. */
export function SpokenMessages({channelId, isBeingRead}: WithChannelId & {isBeingRead: boolean}) {
  const {formatMessage} = useIntl();
  const news = useDebouncedProp(useNews({channelId}, isBeingRead), REST_MS);
  const {id, from, body, upload} = news ?? {};
  useEnsureVCard(from);
  const nickname = useAppSelector(state => from && selectNickname(state, {userId: from}));
  const text = body ? parsePreview(undefined, xmlUnescape(body)) : '';
  const picture = upload?.src ? formatMessage(sharedMessages.image) : '';
  useScreenReaderAnnouncement(nickname && [nickname, ', ', text || picture], id);
  return null;
}
