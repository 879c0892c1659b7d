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

/** Comes before all others. */
const NO_MESSAGE = '0'.repeat(16);

/** The newest message that this phone knows of, loaded or only counted. */
export function selectNewestId(state: RootState, channel: WithChannelId): string | undefined {
  const counted = selectPreviewMessageId(state, channel);
  const loaded = selectChannelMessageIds(state, channel)?.at(-1);
  if (loaded && !isEarlierArchiveId(loaded, counted)) return loaded;
  return counted ?? (selectIsHistoryComplete(state, channel) ? NO_MESSAGE : undefined);
}

/**
 * Not every server keeps the id under which a message was sent. One of the user's own that no id explains
 * is the first with its content that still waits to be confirmed, and gets back the id of that.
 */
export function recogniseOwn(
  state: RootState,
  received: readonly Message[],
  {isPage = false} = {},
): Message[] {
  const userId = selectCurrentUserId(state);
  const recognised = new Set<LocalMessage>();
  return received.map(message => {
    const {channelId, clientId, from, id, upload} = message;
    const waiting = selectLocalMessages(state, {channelId});
    if (!waiting || from !== userId || getOwn(waiting, clientId)) return message;
    // One that comes again isn't the next with the same text.
    if (selectMessage(state, {messageId: id})) return message;
    const body = xmlUnescape(message.body);
    const copy = Object.values(waiting).find(
      local =>
        !recognised.has(local) &&
        local.body === body &&
        local.uploadId === upload?.id &&
        // A page holds older messages too, perhaps with the same text.
        (!isPage || isEarlierArchiveId(local.after ?? id, id)),
    );
    if (!copy) return message;
    recognised.add(copy);
    return {...message, clientId: copy.id};
  });
}
