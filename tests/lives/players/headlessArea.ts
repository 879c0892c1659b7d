import type {RootState} from '#/app/rootReducer';
import type {Area} from '../evening';
import type {Headless} from '../headless';
import {judgeWriting} from './writing';

/** What a phone holds after an evening, otherwise than a new one, and why that is right. */
const EXCEPTIONS: Record<string, RegExp> = {
  'how and when something was asked for': /^\w+\.requests\.|^requests\.|Requests\./,
  'the order of answers and pushes': /\.order\./,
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

/** Where each record is one more thing that the player belongs to, or has: it may not outlive that. */
const OWN =
  /^(channels|counters|hubMemberships|teams|memberships|championshipMemberships|friend|userQueues|userMatches|blocks|productMemberships)/;

/** A phone that has lived longer has read more; that much is right, but for what is the player's own. */
const isRight = (difference: string): boolean =>
  Object.values(EXCEPTIONS).some(path => path.test(difference)) ||
  (difference.endsWith(', not absent') && !OWN.test(difference));

const pick = <T>(records: Record<string, T>, ids: string[]) =>
  Object.fromEntries(ids.flatMap(id => (records[id] ? [[id, records[id]]] : [])));

/** How far back somebody has read is their own affair. */
function newest({channelMessageIds, messages, messageReactions}: RootState) {
  const lists = Object.entries(channelMessageIds).map(([id, ids]) => [id, ids.slice(-10)] as const);
  const ids = lists.flatMap(([, list]) => list);
  return {
    channelMessageIds: Object.fromEntries(lists),
    messages: pick(messages, ids),
    messageReactions: pick(messageReactions, ids),
  };
}

/** What all areas have in common that are played without views: the phone's whole state is compared. */
export const headlessArea = {
  length: 30,
  opened: phone => [phone.app.openChat()],
  async read(phones, [chat], evening) {
    // Only a reader's return makes sure of what has failed: a room, or a message.
    const chats = evening.written
      .filter(({phone: from, author}) => from === phones[0] && author === from.playerId)
      .map(one => one.channelId);
    for (const channelId of [...new Set(chats), undefined, chat as string | undefined]) {
      for (const reader of phones) await reader.does(app => app.open(channelId));
      await evening.pass(15_000);
    }
    return phones.map(({state}) => ({...state, ...newest(state)}));
  },
  isRight,
  judge: judgeWriting,
} satisfies Partial<Area<Headless>>;
