import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {getOwn} from '#/core/records';
import {selectPreviewMessageId} from '../counters/selectors';
import {selectIsHistoryComplete} from '../history/selectors';
import type {WithChannelId} from '../ids';
import {xmlUnescape} from '../xmlTemplate';
import {isEarlierArchiveId} from './archiveIds';
import {selectChannelMessageIds, selectLocalMessages, selectMessage} from './selectors';
import type {LocalMessage, Message} from './types';

/** An id that sorts before every id from the archive. */
const LOWEST_ARCHIVE_ID = '0'.repeat(16);

/**
 * Returns the id of the channel's newest message. If that message isn't loaded, its id comes from
 * the channel's preview. For an empty channel, returns the lowest possible id.
 */
export function selectNewestMessageId(
  state: RootState,
  channel: WithChannelId,
): string | undefined {
  const previewId = selectPreviewMessageId(state, channel);
  const newestLoadedId = selectChannelMessageIds(state, channel)?.at(-1);
  if (newestLoadedId && !isEarlierArchiveId(newestLoadedId, previewId)) return newestLoadedId;
  return previewId ?? (selectIsHistoryComplete(state, channel) ? LOWEST_ARCHIVE_ID : undefined);
}

/**
 * Finds the local copies of the user's own messages after the server has sent these messages back.
 * Sets the `clientId` of each message to the id of its local copy. If a message arrives without the
 * id under which it was sent, the first local copy with the same content is used.
 */
export function matchOwnMessages(
  state: RootState,
  receivedMessages: readonly Message[],
  {isPage = false} = {},
): Message[] {
  const userId = selectCurrentUserId(state);
  const matchedMessages = new Set<LocalMessage>();
  return receivedMessages.map(message => {
    const {channelId, clientId, from, id, upload} = message;
    const localMessages = selectLocalMessages(state, {channelId});
    const hasKnownClientId = getOwn(localMessages, clientId) !== undefined;
    if (!localMessages || from !== userId || hasKnownClientId) return message;
    // If this message is already loaded, it must not confirm another local copy with the same text.
    if (selectMessage(state, {messageId: id})) return message;
    const body = xmlUnescape(message.body);
    const localMessage = Object.values(localMessages).find(
      candidate =>
        !matchedMessages.has(candidate) &&
        candidate.body === body &&
        candidate.uploadId === upload?.id &&
        // A history page can also contain older messages with the same text. The right message is
        // newer than `after`. That message was the newest one when the copy was sent.
        (!isPage || (candidate.after && isEarlierArchiveId(candidate.after, id))),
    );
    if (!localMessage) return message;
    matchedMessages.add(localMessage);
    return {...message, clientId: localMessage.id};
  });
}
