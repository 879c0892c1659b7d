/*
 * Turns scripted conversations into the chat history that exists at the start. The script gives
 * ages instead of dates and nicknames instead of player IDs; `createSeededMessages` resolves both
 * against the world and merges all conversations into one list by time. Nothing is stored or sent
 * here: `Chats` goes through the list, gives each message its ID and moves the demo player's read
 * markers.
 */
import {getUserJid} from '../chat/stanzas';
import {roomIds} from './chatRooms';
import type {Channel, MessageDraft} from './chats';
import {
  EDGE_CASE_PLAYERS,
  getPlayerId,
  HUBS,
  makeId,
  type Nickname,
  TEAMS,
  TOURNAMENTS,
} from './story';
import type {World} from './world';

/**
 * A message that is ready to be stored, with player IDs in place of nicknames and `time` in
 * milliseconds.
 */
interface SeededMessage {
  from: string;
  channel: Channel;
  draft: MessageDraft;
  time: number;
  /** Whether the demo player hasn't read the message yet. */
  isUnread: boolean;
  /**
   * Pairs rather than an object, so that `Chats` can pass them straight to a `Map`.
   */
  reactions: [emoji: string, playerIds: string[]][];
}

/**
 * Reactions are written by emoji with the nicknames of those who reacted, and become player IDs
 * later.
 */
interface MessageExtras {
  picture?: 'plain' | 'sensitive';
  reactions?: Record<string, Nickname[]>;
}

type SeededLine = [from: Nickname, body: string, extras?: MessageExtras];

interface SeededConversation {
  /** The ID of a chat room, or the player who chats with the demo player. */
  recipient: {room: string} | {peer: Nickname};
  /** The age of the last message, and the time between two messages. */
  minutesAgo: number;
  /**
   * Two minutes if left out.
   */
  minutesApart?: number;
  /**
   * Counts back from the newest line, whoever wrote it. The demo player's own lines use up places
   * here, but `Chats` leaves them out of its unread counter, so put such lines before the unread
   * ones if the two numbers should agree.
   */
  unread?: number;
  lines: SeededLine[];
}

/**
 * Has seven lines for the six regulars of the Open League room. As 6 and 7 share no factor, a
 * player repeats a line only after 42 messages.
 */
const SMALL_TALK = [
  'gg, that overtime took years off my life',
  'Anyone for a quick one? Need two more.',
  'Queue is fast tonight',
  'Who bans Saltworks first, honestly',
  'New here. Is there a level limit?',
  'No limit, just be on time for the check-in',
  'That smoke on Terraces is not fair',
];

/**
 * Needs the world only for its URL, which makes the links in the messages point to this sandbox.
 */
function createConversations(world: World): SeededConversation[] {
  const regulars: Nickname[] = [
    'Harrow',
    'Saffi',
    'Corvid',
    'Wren',
    'Tilde',
    EDGE_CASE_PLAYERS.longName,
  ];
  // Entries can stand in any order because the messages are sorted by time later. Give each one
  // its own `minutesAgo`, since the picture IDs are derived from it.
  return [
    {
      recipient: {peer: 'Mirelle'},
      minutesAgo: 6,
      minutesApart: 70,
      unread: 2,
      lines: [
        ['Mirelle', 'Did you watch the final?'],
        ['demo', 'Only the last map. What a comeback.'],
        ['Mirelle', 'From 4-11! I had already closed the stream'],
        ['demo', 'We should steal that Harbour setup'],
        ['Mirelle', "Two in the crane room & one watching the boats? I'm in"],
        ['demo', 'Jun on the boats, obviously'],
        ['Mirelle', 'Obviously', {reactions: {':thumbs_up:': ['demo']}}],
        ['demo', 'Practice at eight?'],
        ['Mirelle', 'Make it half past, I have to walk the dog'],
        ['demo', 'Half past it is'],
        ['Mirelle', '', {picture: 'plain'}],
        ['Mirelle', 'New wallpaper. Guess the map.'],
        ['demo', 'Old Observatory, from the roof'],
        ['Mirelle', 'Too easy'],
        ['demo', `Here is the clutch from last night: ${world.url}/videos/highlight`],
        ['Mirelle', 'With eleven health. Disgusting.', {reactions: {':lit:': ['demo']}}],
        ['demo', 'Skill, all of it'],
        ['Mirelle', 'You were reloading when the last one walked in'],
        ['demo', 'Tactically'],
        [
          'Mirelle',
          'Things to fix:\n1. our pistol rounds\n2. your reloading\n3. our pistol rounds',
        ],
        ['demo', "I've signed us up for the Winter Cup"],
        ['Mirelle', `This one? ${world.url}/en/championship/${TOURNAMENTS.winterCup.id}`],
        ['demo', 'That one'],
        ['Mirelle', 'Check-in opens soon'],
        ['Mirelle', "Don't be late this time <3"],
      ],
    },
    {
      recipient: {peer: 'Tarkin_9'},
      minutesAgo: 95,
      lines: [
        ['Tarkin_9', 'Warning: this is what my desk looks like after a LAN'],
        ['Tarkin_9', '', {picture: 'sensitive'}],
        ['demo', "I wish I hadn't opened that"],
      ],
    },
    {recipient: {peer: 'Jun'}, minutesAgo: 1700, lines: [['Jun', 'Thanks for the carry!']]},
    {
      recipient: {peer: EDGE_CASE_PLAYERS.arabic},
      minutesAgo: 4400,
      unread: 1,
      lines: [[EDGE_CASE_PLAYERS.arabic, 'مباراة رائعة، نلعب مرة أخرى غدا؟']],
    },
    {
      recipient: {peer: EDGE_CASE_PLAYERS.longName},
      minutesAgo: 15_000,
      lines: [[EDGE_CASE_PLAYERS.longName, `We are one short for Friday. Pl${'e'.repeat(70)}ase?`]],
    },
    {
      recipient: {room: roomIds.team(TEAMS.fiveAlive.id)},
      minutesAgo: 14,
      unread: 3,
      lines: [
        [
          'demo',
          'Winter Cup tonight. Who is in?',
          {reactions: {':thumbs_up:': ['Jun', 'Mirelle']}},
        ],
        ['Tarkin_9', 'In'],
        ['Ostrava', 'In, but on the laptop'],
        ['kilo.byte', "I'll sit this one out, shout if you need a sub"],
        ['Jun', '@demo which map do we ban first?'],
      ],
    },
    {
      recipient: {room: roomIds.hub(HUBS.evening.id)},
      minutesAgo: 25,
      unread: 1,
      lines: [
        ['northwind', 'Welcome to the Evening Club. Be kind, be on time.'],
        ['halfmoon', 'Glad to be here!'],
        ['Harrow', 'Is the leaderboard reset on Monday?'],
        ['northwind', 'Yes, at noon.', {reactions: {':thumbs_up:': ['Harrow', 'Saffi', 'demo']}}],
        ['Saffi', 'Three more for a full queue!'],
      ],
    },
    {
      recipient: {room: roomIds.hub(HUBS.openLeague.id)},
      minutesAgo: 2,
      unread: 120,
      lines: Array.from({length: 240}, (_, i) => [
        regulars[i % regulars.length] as Nickname,
        SMALL_TALK[i % SMALL_TALK.length] as string,
      ]),
    },
    {
      recipient: {room: roomIds.hub(HUBS.nightOwls.id)},
      minutesAgo: 600,
      lines: [[EDGE_CASE_PLAYERS.cyrillic, 'Кто ещё не спит? Нужен пятый.']],
    },
    {
      recipient: {room: roomIds.championship(TOURNAMENTS.winterCup.id)},
      minutesAgo: 40,
      lines: [['northwind', 'Captains: check in on time, late teams lose their place.']],
    },
  ];
}

function findMentions(world: World, body: string): MessageDraft['references'] {
  return [...body.matchAll(/@(\w+)/g)].map(({0: mention, 1: nickname = '', index}) => ({
    uri: `xmpp:${getUserJid(world.getPlayerByNickname(nickname).id)}`,
    begin: index,
    end: index + mention.length,
  }));
}

/**
 * A direct channel is named after the receiver: the peer for the demo player's lines, the demo
 * player for the peer's. Both directions still end up in one conversation, because `Chats` sorts
 * the two IDs when it builds the key.
 */
function getSeededChannel(from: Nickname, recipient: SeededConversation['recipient']): Channel {
  if ('room' in recipient) return {id: recipient.room, isRoom: true};
  return {id: getPlayerId(from === 'demo' ? recipient.peer : 'demo'), isRoom: false};
}

/** Returns the messages that exist when the sandbox starts, oldest first. */
export function createSeededMessages(world: World): SeededMessage[] {
  // Read once, so that all ages count from the same moment and the gaps between lines are exact.
  const now = world.now();
  const messages = createConversations(world).flatMap(
    ({recipient, minutesAgo, minutesApart = 2, unread, lines}) =>
      lines.map(([from, body, {picture, reactions = {}} = {}], i): SeededMessage => {
        // Zero for the last line of a conversation. Both the age and the unread state are counted
        // from that end.
        const newerLineCount = lines.length - 1 - i;
        // Stays unique while conversations differ in `minutesAgo` and have at most 1000 lines: the
        // eleventh line of the one from 6 minutes ago gets 6010.
        const id = makeId(80, minutesAgo * 1000 + i);
        const image = picture && {
          id,
          src: world.pictures.getPhotoUrl(id),
          sensitive: picture !== 'plain',
        };
        // In the team room, with five lines, `minutesAgo` 14 and the default gap, the first line
        // is 14 + 4 × 2 = 22 minutes old and the last one 14. With `unread` 3, the lines with 0, 1
        // and 2 newer ones are unread. Without `unread`, none are.
        return {
          from: getPlayerId(from),
          channel: getSeededChannel(from, recipient),
          draft: {body, image, references: findMentions(world, body)},
          time: now - (minutesAgo + newerLineCount * minutesApart) * 60_000,
          isUnread: newerLineCount < (unread ?? 0),
          reactions: Object.entries(reactions).map(([emoji, names]) => [
            emoji,
            names.map(getPlayerId),
          ]),
        };
      }),
  );
  // The order matters to `Chats`, which raises an ID above the previous one if the time alone
  // would make it lower. An old message stored after a newer one would get an ID, and so a
  // timestamp, just after the newer one.
  return messages.sort((a, b) => a.time - b.time);
}
