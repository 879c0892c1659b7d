import {randomUUID} from 'node:crypto';
import {rootReducer} from '#/app/rootReducer';
import {receiveHistoryMessagesAction} from '#/chat/state/history/actions';
import {receiveMessageAction} from '#/chat/state/messages/actions';
import {parseMeta} from '#/chat/state/rooms/parseMeta';
import {metaTracker} from '#/chat/state/rooms/trackers';
import {createMessage} from '../../tests/chatStore';
import {type Figures, formatFrameShare, measureMedianTime} from '../measure';

const RUNS = 21;
const initialState = rootReducer(undefined, {type: 'START'});

/**
 * Returns the time to load a room of this size. Always loads 5,000 members in total, divided among
 * several rooms if necessary. A single small room would load so quickly that garbage collection or
 * other processes couldn't slow it down, unlike a large room.
 */
function measureRoomLoad(size: number): number {
  const channelId = 'hub-1-general';
  // Use different players in every room. Otherwise the JavaScript engine would reuse optimizations
  // from the first room, and small rooms would seem faster.
  const responses = Array.from({length: 5000 / size}, () => ({
    members: Array.from({length: size}, (_, n) => ({
      u: randomUUID(),
      o: n % 3 === 0,
      v: {n: `Player ${n}`},
    })),
  }));
  const load = () => {
    for (const response of responses) {
      const room = parseMeta(response, channelId);
      rootReducer(initialState, metaTracker.actions.success({...room, request: {channelId}}));
    }
  };
  return measureMedianTime(load, 1) / responses.length;
}

const getMedian = (values: number[]) => values.sort((a, b) => a - b)[values.length >> 1] ?? 0;

function measureReceivedMessage(messageCount: number): number {
  const page = Array.from({length: messageCount}, (_, n) => createMessage(n));
  const state = rootReducer(
    initialState,
    receiveHistoryMessagesAction({
      channelId: 'ann',
      queryId: 'q',
      isComplete: true,
      messages: Object.fromEntries(page.map(message => [message.id, message])),
      messageReactions: {},
    }),
  );
  return measureMedianTime(
    n => rootReducer(state, receiveMessageAction({message: createMessage(messageCount + n)})),
    100,
  );
}

export const figures: Figures = {
  'Time to load a room of 5,000 members, relative to a room of 500': () => {
    // Alternate between the two sizes, so that both are measured under the same machine load.
    const runs = Array.from(
      {length: RUNS},
      () => [measureRoomLoad(5000), measureRoomLoad(500)] as const,
    );
    const large = getMedian(runs.map(([ms]) => ms));
    const small = getMedian(runs.map(([, ms]) => ms));
    return `${(large / small).toFixed(1)} ×  (${large.toFixed(1)} ms)`;
  },
  'Receiving a message with 100 messages in the store': () =>
    formatFrameShare(measureReceivedMessage(100)),
  'Receiving a message with 10,000 messages in the store': () =>
    formatFrameShare(measureReceivedMessage(10_000)),
};
