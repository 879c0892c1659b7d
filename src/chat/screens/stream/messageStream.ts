import {normalizeEpoch} from '#/chat/state/messages/normalizeEpoch';
import {EventMessageTypes, type LocalMessage, type Message} from '#/chat/state/messages/types';
import {getDaysSinceEpochFor} from '#/core/time/comparisons';
import {IN_MILLISECONDS} from '#/core/time/units';

interface GroupPosition {
  /**
   * Whether this message begins a group, which contains an author's messages from the same hour.
   * Only the first row of a group shows the author.
   */
  isFirstInGroup: boolean;
  /**
   * Whether to show "sending" instead of the time, because the group contains messages that are
   * being sent.
   */
  overWriteTimeStamp?: boolean;
}

export type MessageStreamItem =
  | {type: 'BEGINNING' | 'HUB_ONBOARDING'; id: string}
  | {type: 'TIMESTAMP_DIVIDER'; id: number; timestamp: number}
  | {type: 'MEMBERS_JOINED' | 'MEMBER_SUBSCRIBED'; id: string; payload: Message}
  | ({type: 'MESSAGE'; id: string; payload: Message | LocalMessage} & GroupPosition);

/**
 * Returns a unique React key. The `id` of a divider isn't unique, because it is the day in UTC, and
 * messages from two local days can have the same UTC day.
 */
export const getItemKey = (item: MessageStreamItem): string =>
  item.type === 'TIMESTAMP_DIVIDER' ? `day ${item.timestamp}` : item.id;

/**
 * Returns the hours since 1970 in local time. Doesn't use the date library, because it is too slow
 * for a long history.
 */
const getLocalHour = (time: number): number =>
  Math.floor(
    (time - new Date(time).getTimezoneOffset() * IN_MILLISECONDS.ONE_MINUTE) /
      IN_MILLISECONDS.ONE_HOUR,
  );

const EVENT_ITEM_TYPES = {
  [EventMessageTypes.JOIN]: 'MEMBERS_JOINED',
  [EventMessageTypes.SUBSCRIPTION]: 'MEMBER_SUBSCRIBED',
} as const;

export interface Conversation {
  /** Oldest first. */
  messages: readonly Message[];
  sending?: readonly LocalMessage[];
  /** Whether `messages` begin with the channel's first message. */
  isComplete?: boolean;
  isHub?: boolean;
}

/** Returns the rows of a channel from top to bottom, including dividers between days. */
export function buildMessageStream({messages, sending = [], isComplete, isHub}: Conversation) {
  const stream: MessageStreamItem[] = [];
  if (isComplete && isHub) stream.push({type: 'HUB_ONBOARDING', id: 'HUB_ONBOARDING'});
  if (isComplete) stream.push({type: 'BEGINNING', id: 'BEGINNING'});

  let lastHour = 0;
  let lastGroupHeader: GroupPosition | undefined;
  for (const payload of [...messages, ...sending]) {
    const {id, from, timestamp} = payload;
    if (id === undefined || from === undefined || timestamp === undefined) continue;
    const time = normalizeEpoch(timestamp);
    const hour = getLocalHour(time);
    const isNewDay = Math.floor(hour / 24) !== Math.floor(lastHour / 24);
    // Don't add a divider above the oldest message, because older ones of that day might not be
    // loaded yet.
    if (stream.length > 0 && isNewDay) {
      stream.push({type: 'TIMESTAMP_DIVIDER', id: getDaysSinceEpochFor(time), timestamp: time});
    }

    const previousItem = stream.at(-1);
    if ('eventType' in payload && payload.eventType) {
      stream.push({type: EVENT_ITEM_TYPES[payload.eventType], id, payload});
    } else {
      const continuesGroup =
        previousItem?.type === 'MESSAGE' && previousItem.payload.from === from && hour === lastHour;
      const item = {type: 'MESSAGE', id, payload, isFirstInGroup: !continuesGroup} as const;
      if (!continuesGroup) lastGroupHeader = item;
      stream.push(item);
    }
    lastHour = hour;
  }
  // Messages that are being sent are the newest, so the last group shows "sending" instead of the
  // time.
  if (lastGroupHeader && sending.length > 0) lastGroupHeader.overWriteTimeStamp = true;
  return stream;
}
