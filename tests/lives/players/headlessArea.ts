import type {RootState} from '#/app/rootReducer';
import type {HeadlessApp} from '../headlessApp';
import type {SimulationArea} from '../simulation';
import {findWritingFaults} from './writingSteps';

/** Correct differences between a phone after a simulation and a new phone, by their reason. */
const EXCEPTIONS: Record<string, RegExp> = {
  'how and when something was asked for': /^\w+\.requests\.|^requests\.|Requests\./,
  'the order of answers and pushes': /\.changeTracking\./,
  'each login has its own': /^(tokens|auth)\./,
  'the phone counts its gaps': /^(resumeCount|pollTickCount) /,
  'the phone has its own clock': /^time\.entity\./,
  'how often the connection was lost': /^socketConnection\./,
  'texts that were not sent, or not yet': /^(localMessages|messageDraft|cooldowns)\./,
  'a text without mentions has none, or an empty list': /^messages\.\d+\.references /,
  'rooms tell who is online as one joins, and the sandbox only before':
    /^(channelGroups|groupChatPresences)\./,
  'rooms of hubs and tournaments tell only who is in them; their pages ask for the rest':
    /^counters\.(hub|championship)-/,
  'a phone knows its own messages by the ids that it gave them': /^messages\.\d+\.clientId /,
  'who has opened a room goes on hearing who comes and goes there':
    /^subscriptions\..* is "ALL", not "SOME"/,
  'a card is read for the row that shows it': /^vCards\./,
  'a service may say "none" now so and now so': / is (\[\]|null), not (\[\]|null)$/,
  'where the player is': /^activeChannels /,
};

/**
 * Slices that contain only records of the player, such as memberships. If such a record doesn't
 * exist on a new phone, the old phone should have removed it.
 */
const OWN_RECORDS =
  /^(channels|counters|hubMemberships|teams|memberships|championshipMemberships|friend|userQueues|userMatches|blocks|productMemberships)/;

/**
 * Whether a difference is correct. A phone that has run for longer may have loaded more records,
 * but must not keep old records of the player.
 */
const isAcceptable = (difference: string): boolean =>
  Object.values(EXCEPTIONS).some(path => path.test(difference)) ||
  (difference.endsWith(', not absent') && !OWN_RECORDS.test(difference));

const pickRecords = <T>(records: Record<string, T>, ids: string[]) =>
  Object.fromEntries(ids.flatMap(id => (records[id] ? [[id, records[id]]] : [])));

/**
 * Returns only the last messages of each chat, because each phone has loaded a different number of
 * older messages.
 */
function getNewestMessages({channelMessageIds, messages, messageReactions}: RootState) {
  const lists = Object.entries(channelMessageIds).map(([id, ids]) => [id, ids.slice(-10)] as const);
  const ids = lists.flatMap(([, list]) => list);
  return {
    channelMessageIds: Object.fromEntries(lists),
    messages: pickRecords(messages, ids),
    messageReactions: pickRecords(messageReactions, ids),
  };
}

/** The common part of all areas without rendered views. They compare the phones' whole state. */
export const headlessArea = {
  stepCount: 30,
  getOpenPages: phone => [phone.app.getOpenChatId()],
  async readPages(phones, [chat], simulation) {
    // Open every chat in which the player has written. The app retries a failed message or a failed
    // room only when the player returns to the chat.
    const chats = simulation.writtenMessages
      .filter(({phone: from, author}) => from === phones[0] && author === from.playerId)
      .map(one => one.channelId);
    for (const channelId of [...new Set(chats), undefined, chat as string | undefined]) {
      for (const reader of phones) await reader.run(app => app.openChat(channelId));
      await simulation.advanceTime(15_000);
    }
    return phones.map(({state}) => ({...state, ...getNewestMessages(state)}));
  },
  isAcceptable,
  findFaults: findWritingFaults,
} satisfies Partial<SimulationArea<HeadlessApp>>;
