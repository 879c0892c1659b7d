import {randomUUID} from 'node:crypto';
import {rootReducer} from '#/app/rootReducer';
import {receiveHistoryMessagesAction} from '#/chat/state/history/actions';
import {receiveMessageAction} from '#/chat/state/messages/actions';
import {parseMeta} from '#/chat/state/rooms/parseMeta';
import {metaTracker} from '#/chat/state/rooms/trackers';
import {makeMessage} from '../../tests/chatStore';
import {type Figures, ofAFrame, time} from '../measure';

const RUNS = 21;
const empty = rootReducer(undefined, {type: 'START'});

function loadRoom(size: number): number {
  const channelId = 'hub-1-general';
  // Other players in every run: the engine would remember the shape of a small map that it has seen.
  const answers = Array.from({length: RUNS}, () => ({
    members: Array.from({length: size}, (_, n) => ({
      u: randomUUID(),
      o: n % 3 === 0,
      v: {n: `Player ${n}`},
    })),
  }));
  return time(run => {
    const room = parseMeta(answers[run] ?? {}, channelId);
    rootReducer(empty, metaTracker.actions.success({...room, request: {channelId}}));
  }, RUNS);
}

function receiveOne(held: number): number {
  const page = Array.from({length: held}, (_, n) => makeMessage(n));
  const state = rootReducer(
    empty,
    receiveHistoryMessagesAction({
      channelId: 'ann',
      queryId: 'q',
      isComplete: true,
      messages: Object.fromEntries(page.map(message => [message.id, message])),
      messageReactions: {},
    }),
  );
  return time(n => rootReducer(state, receiveMessageAction({message: makeMessage(held + n)})), 100);
}

export const figures: Figures = {
  'a room of 5,000 members loads, against one of 500': () => {
    const [large, small] = [loadRoom(5000), loadRoom(500)];
    return `${(large / small).toFixed(1)} ×  (${large.toFixed(1)} ms)`;
  },
  'a message arrives, 100 held': () => ofAFrame(receiveOne(100)),
  'a message arrives, 10,000 held': () => ofAFrame(receiveOne(10_000)),
};
