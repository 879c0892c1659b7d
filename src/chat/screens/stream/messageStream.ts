import {normalizeEpoch} from '#/chat/state/messages/normalizeEpoch';
import {EventMessageTypes, type LocalMessage, type Message} from '#/chat/state/messages/types';
import {getDaysSinceEpochFor} from '#/core/time/comparisons';
import {IN_MILLISECONDS} from '#/core/time/units';

interface InGroup {
  /** Opens the messages of one author in one hour of the clock: its row names the author. */
  isFirstInGroup: boolean;
  /** Its group holds messages that are still on their way. */
  overWriteTimeStamp?: boolean;
}

export type MessageStreamItem =
  | {type: 'BEGINNING' | 'HUB_ONBOARDING'; id: string}
  | {type: 'TIMESTAMP_DIVIDER'; id: number; timestamp: number}
  | {type: 'MEMBERS_JOINED' | 'MEMBER_SUBSCRIBED'; id: string; payload: Message}
  | ({type: 'MESSAGE'; id: string; payload: Message | LocalMessage} & InGroup);

/** Two local days may share the day of UTC that is a divider's id. */
export const keyOfItem = (item: MessageStreamItem): string =>
  item.type === 'TIMESTAMP_DIVIDER' ? `day ${item.timestamp}` : item.id;

/** Counted by hand: a date library would take a whole frame for a long history. */
const localHourOf = (time: number): number =>
  Math.floor(
    (time - new Date(time).getTimezoneOffset() * IN_MILLISECONDS.ONE_MINUTE) /
      IN_MILLISECONDS.ONE_HOUR,
  );

const EVENTS = {
  [EventMessageTypes.JOIN]: 'MEMBERS_JOINED',
  [EventMessageTypes.SUBSCRIPTION]: 'MEMBER_SUBSCRIBED',
} as const;

export interface Conversation {
  /** Oldest first. */
  messages: readonly Message[];
  sending?: readonly LocalMessage[];
  /** There is nothing older. */
  isComplete?: boolean;
  isHub?: boolean;
}

/** The lines of a channel from top to bottom. */
export function buildMessageStream({messages, sending = [], isComplete, isHub}: Conversation) {
  const stream: MessageStreamItem[] = [];
  if (isComplete && isHub) stream.push({type: 'HUB_ONBOARDING', id: 'HUB_ONBOARDING'});
  if (isComplete) stream.push({type: 'BEGINNING', id: 'BEGINNING'});

  let lastHour = 0;
  let head: InGroup | undefined;
  for (const payload of [...messages, ...sending]) {
    const {id, from, timestamp} = payload;
    if (id === undefined || from === undefined || timestamp === undefined) continue;
    const time = normalizeEpoch(timestamp);
    const hour = localHourOf(time);
    // The oldest message that is loaded needn't be the first of its day.
    if (stream.length > 0 && Math.floor(hour / 24) !== Math.floor(lastHour / 24)) {
      stream.push({type: 'TIMESTAMP_DIVIDER', id: getDaysSinceEpochFor(time), timestamp: time});
    }

    const before = stream.at(-1);
    if ('eventType' in payload && payload.eventType) {
      stream.push({type: EVENTS[payload.eventType], id, payload});
    } else {
      const goesOn =
        before?.type === 'MESSAGE' && before.payload.from === from && hour === lastHour;
      const item = {type: 'MESSAGE', id, payload, isFirstInGroup: !goesOn} as const;
      if (!goesOn) head = item;
      stream.push(item);
    }
    lastHour = hour;
  }
  if (head && sending.length > 0) head.overWriteTimeStamp = true;
  return stream;
}
