import type {RootState} from '#/app/rootReducer';
import type {HeadlessApp} from '../headlessApp';
import type {SimulationArea} from '../simulation';
import {findWritingFaults} from './writingSteps';

/** Correct differences between a phone after a simulation and a new phone, by their reason. */
const EXCEPTIONS: Record<string, RegExp> = {
  'when and how data was requested': /^\w+\.requests\.|^requests\.|Requests\./,
  'the order of responses and events': /\.changeTracking\./,
  'tokens are different for each login': /^(tokens|auth)\./,
  'the phone counts its disconnections': /^(resumeCount|pollTickCount) /,
  'the clocks of the phones can differ': /^time\.entity\./,
  'how often the connection was lost': /^socketConnection\./,
  'unsent texts exist only on one phone': /^(localMessages|messageDraft|cooldowns)\./,
  'a message without mentions has an empty list or no list': /^messages\.\d+\.references /,
  'the sandbox reports online members only until a phone has joined a room':
    /^(channelGroups|groupChatPresences)\./,
  'some counters of hubs and tournaments are loaded only by their pages':
    /^counters\.(hub|championship)-/,
  'only the sender knows the id that a message had before it was sent': /^messages\.\d+\.clientId /,
  'a phone stays subscribed to the presence of members in rooms that were open':
    /^subscriptions\..* is "ALL", not "SOME"/,
  'the members of a team are kept up to date only by its pages':
    /^(teams|listedTeams|teams_next\.entities)\.[^.]*\.(pending_)?members/,
  'a profile card is loaded only when a row shows it': /^vCards\./,
  'if the rights for posts failed to load, they are reloaded with the feed': /^posts\.profilesV2\./,
  'services can return either null or an empty list': / is (\[\]|null), not (\[\]|null)$/,
  'the phones can show different chats': /^activeChannels /,
};

/**
 * Slices that contain only records of the player, such as memberships. If such a record doesn't
 * exist on a new phone, the old phone should have removed it. `teams\b` excludes `teams_next`, which
 * also contains teams of other players.
 */
const OWN_RECORDS =
  /^(channels|counters|hubMemberships|teams\b|memberships|championshipMemberships|friend|userQueues|userMatches|blocks|productMemberships)/;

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
