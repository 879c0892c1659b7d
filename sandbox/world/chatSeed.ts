import {userJid} from '../chat/stanzas';
import {roomIds} from './chatRooms';
import type {Channel, Draft} from './chats';
import {AWKWARD, HUBS, makeId, type Nickname, playerId, TEAMS, TOURNAMENTS} from './story';
import type {World} from './world';

interface SeededMessage {
  from: string;
  channel: Channel;
  draft: Draft;
  time: number;
  /** To the demo player. */
  isUnread: boolean;
  reactions: [emoji: string, playerIds: string[]][];
}

interface Extras {
  picture?: 'plain' | 'sensitive';
  reactions?: Record<string, Nickname[]>;
}

type Line = [from: Nickname, body: string, extras?: Extras];

interface Talk {
  /** A room's id, or whom the demo player talks with. */
  place: {room: string} | {peer: Nickname};
  /** When its last line was written, and how far apart its lines are. */
  minutesAgo: number;
  minutesApart?: number;
  unread?: number;
  lines: Line[];
}

const SMALL_TALK = [
  'gg, that overtime took years off my life',
  'Anyone for a quick one? Need two more.',
  'Queue is fast tonight',
  'Who bans Saltworks first, honestly',
  'New here. Is there a level limit?',
  'No limit, just be on time for the check-in',
  'That smoke on Terraces is not fair',
];

function talks(world: World): Talk[] {
  const regulars: Nickname[] = ['Harrow', 'Saffi', 'Corvid', 'Wren', 'Tilde', AWKWARD.longName];
  return [
    {
      place: {peer: 'Mirelle'},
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
      place: {peer: 'Tarkin_9'},
      minutesAgo: 95,
      lines: [
        ['Tarkin_9', 'Warning: this is what my desk looks like after a LAN'],
        ['Tarkin_9', '', {picture: 'sensitive'}],
        ['demo', "I wish I hadn't opened that"],
      ],
    },
    {place: {peer: 'Jun'}, minutesAgo: 1700, lines: [['Jun', 'Thanks for the carry!']]},
    {
      place: {peer: AWKWARD.arabic},
      minutesAgo: 4400,
      unread: 1,
      lines: [[AWKWARD.arabic, 'مباراة رائعة، نلعب مرة أخرى غدا؟']],
    },
    {
      place: {peer: AWKWARD.longName},
      minutesAgo: 15_000,
      lines: [[AWKWARD.longName, `We are one short for Friday. Pl${'e'.repeat(70)}ase?`]],
    },
    {
      place: {room: roomIds.team(TEAMS.fiveAlive.id)},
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
      place: {room: roomIds.hub(HUBS.evening.id)},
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
      place: {room: roomIds.hub(HUBS.openLeague.id)},
      minutesAgo: 2,
      unread: 120,
      lines: Array.from({length: 240}, (_, i) => [
        regulars[i % regulars.length] as Nickname,
        SMALL_TALK[i % SMALL_TALK.length] as string,
      ]),
    },
    {
      place: {room: roomIds.hub(HUBS.nightOwls.id)},
      minutesAgo: 600,
      lines: [[AWKWARD.cyrillic, 'Кто ещё не спит? Нужен пятый.']],
    },
    {
      place: {room: roomIds.championship(TOURNAMENTS.winterCup.id)},
      minutesAgo: 40,
      lines: [['northwind', 'Captains: check in on time, late teams lose their place.']],
    },
  ];
}

function mentionsIn(world: World, body: string): Draft['references'] {
  return [...body.matchAll(/@(\w+)/g)].map(({0: mention, 1: nickname = '', index}) => ({
    uri: `xmpp:${userJid(world.playerNamed(nickname).id)}`,
    begin: index,
    end: index + mention.length,
  }));
}

/** What was said before the sandbox started, oldest first. */
export function seedChats(world: World): SeededMessage[] {
  const now = world.now();
  const messages = talks(world).flatMap(({place, minutesAgo, minutesApart = 2, unread, lines}) =>
    lines.map(([from, body, {picture, reactions = {}} = {}], i): SeededMessage => {
      const later = lines.length - 1 - i;
      const id = makeId(80, minutesAgo * 1000 + i);
      const image = picture && {id, src: world.pictures.photo(id), sensitive: picture !== 'plain'};
      return {
        from: playerId(from),
        channel:
          'room' in place
            ? {id: place.room, isRoom: true}
            : {id: playerId(from === 'demo' ? place.peer : 'demo'), isRoom: false},
        draft: {body, image, references: mentionsIn(world, body)},
        time: now - (minutesAgo + later * minutesApart) * 60_000,
        isUnread: later < (unread ?? 0),
        reactions: Object.entries(reactions).map(([emoji, names]) => [emoji, names.map(playerId)]),
      };
    }),
  );
  return messages.sort((a, b) => a.time - b.time);
}
