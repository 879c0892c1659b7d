import {Dice} from '../../drawing/dice';
import {
  AWKWARD,
  crowdIds,
  GAMES,
  HUBS,
  makeId,
  type Nickname,
  ORGANIZERS,
  PLAYERS,
  playerId,
  TEAMS,
  TOURNAMENTS,
} from '../story';
import type {World} from '../world';
import {type Item, makeItem, type Reference, user, type Who, type Writing} from './item';

const MINUTE = 60_000;
const EVERYDAY_POSTS = 300;

const by = (nickname: Nickname) => user(playerId(nickname));
const organizer = ({id}: {id: string}): Who => ({id, type: 'organizer'});
const WRITERS = PLAYERS.slice(1).filter(({name}) => name !== AWKWARD.empty);

export const ANSWERS = [
  ...['gg :joy:', 'That was clean.', 'Count me in!', 'How did you even see him?', 'Well deserved'],
  ...['I was there, and I still do not believe it.', 'Same time tomorrow?', 'Big if true :)'],
  ...['Teach me that smoke, please', 'See you in the final <3', 'We want a rematch.', 'Let’s go!'],
  'Watched it three times. The timing on the second peek is what wins the round.',
];

const OF_PLAYERS = [
  'Three overtimes on {map} and my hands are still shaking.',
  '{team} need one more for {tournament}. Calm voice, bad jokes welcome.',
  'Hot take: {map} is the best map in the pool and you all ban it out of fear.',
  'Finally made the top hundred in {hub} :)',
  'gg @{player}, that retake on {map} was out of this world',
  'New crosshair, new me. Same misses.',
  'Who is up for a few rounds in {hub} tonight?',
  'Lost to {team} by one round. We will be back for {tournament}.',
  'An hour of smokes on {map} with @{player}. Two of them even land :joy:',
  'The view from spawn on {map} never gets old.',
  'Warm-up done, tea made, {tournament} can come.',
];
const OF_ORGANIZERS = [
  'Sign-ups for **{tournament}** are open. Bring your five.',
  'Team of the week: **{team}**, unbeaten on {map}.',
  'A new leaderboard has begun in {hub}. Everybody starts from zero.',
  'Play of the day goes to @{player} for that hold on {map}.',
  'The servers of {hub} have moved. Tell us how your ping is doing.',
];

const NOTES = `**The new season begins on Monday.** Here is what changes.

Saltworks and Terraces join the pool, and the veto is two bans shorter, so that you are in the server a minute sooner. Levels are softly reset: your first five matches count double, and after them you stand where you belong.

Leaving a match now costs more the second time in a week, and nothing when the server was at fault. Hubs get leaderboards that their organizers can run by the week or by the month, and every tournament shows its prizes before you join.

Thank you for the thousands of reports and ideas. Keep them coming, we read them all.`;

/** The posts with which the world begins, and their comments. */
export function seedItems(world: World): Item[] {
  const dice = new Dice('feed');
  const upTo = (most: number) => Math.floor(dice.between(0, most + 1));
  const begin = world.now();
  const items: Item[] = [];
  let comments = 0;

  const photo = (name: string): Reference => ({
    type: 'image_upload',
    url: world.pictures.photo(name),
  });
  const link = (path: string): Reference => ({type: 'embed', url: `${world.url}/en/${path}`});

  function answer(post: Item, author: Who, body: string, of: number): Item {
    const time =
      post.time + Math.round(((begin - post.time) * (post.comments.length + 1)) / of / 2);
    const comment = makeItem(makeId(8, ++comments), time, {author, body}, post);
    comment.likes = new Set(crowdIds(Math.max(0, upTo(12) - 5)));
    items.push(comment);
    return comment;
  }

  let posts = 0;
  function write(minutesAgo: number, writing: Writing, answers = Math.max(0, upTo(7) - 2)): Item {
    const post = makeItem(makeId(7, ++posts), begin - minutesAgo * MINUTE - posts, writing);
    const reach = writing.author.type === 'organizer' ? 400 : 40;
    post.likes = new Set(crowdIds(upTo(reach)));
    for (const id of crowdIds(upTo(post.likes.size / 8))) post.reposts.set(id, post.time);
    post.views = post.likes.size * 23 + upTo(50);
    post.clicks.set('profile_link', upTo(reach)).set('embed', upTo(reach));
    items.push(post);
    const first = upTo(ANSWERS.length);
    for (let i = 0; i < answers; i++) {
      const body = ANSWERS[(first + i) % ANSWERS.length] as string;
      answer(post, user(dice.pick(WRITERS).id), body, answers);
    }
    return post;
  }

  // The first post and the first comment are those of `POSTS`.
  const clutch = write(
    95,
    {
      author: by('demo'),
      body: 'One against four on Harbour, with nine seconds left. Thanks for the call, @Mirelle',
      mentions: [by('Mirelle')],
      references: [{type: 'video', url: `${world.url}/en/videos/highlight`}],
    },
    0,
  );
  answer(clutch, by('demo'), 'Sound on for the last one.', 4);
  answer(clutch, by('Mirelle'), 'I only said “left”. The rest was you :joy:', 4);
  answer(clutch, by('Jun'), 'Clip of the month.', 4);

  write(4, {
    author: by('Mirelle'),
    body: `${TEAMS.fiveAlive.name} are ready for the ${TOURNAMENTS.winterCup.name}. Last practice done, @Jun even hit a smoke :joy:`,
    mentions: [by('Jun')],
    references: [photo('practice')],
  });
  write(18, {
    author: organizer(ORGANIZERS.northwind),
    body: `Check-in for the **${TOURNAMENTS.winterCup.name}** is about to open. Good luck, everybody!`,
    references: [link(`championship/${TOURNAMENTS.winterCup.id}`)],
  });
  write(240, {
    author: by(AWKWARD.cyrillic),
    body: 'Северное сияние в финале! Спасибо всем, кто болел за нас <3',
  })
    .reposts.set(playerId('Oona'), begin - 40 * MINUTE)
    .set(playerId('Jun'), begin - 31 * MINUTE);
  const notes = {author: organizer(ORGANIZERS.zelvan), body: NOTES};
  const thread = write(55, {...notes, references: [link('news/season')]}, 64);
  thread.isPinned = true;
  (thread.comments[2] as Item).isPinned = true;
  for (const spam of thread.comments.slice(10, 20)) spam.isHidden = true;
  write(130, {
    author: by('Oona'),
    body: 'What is left of my mouse after that last round.',
    references: [{...photo('mouse'), is_sensitive_content: true}],
  }).isSensitive = true;
  write(170, {
    author: by('Jun'),
    body: `Come and play with us: ${link(`hub/${HUBS.evening.id}`).url}`,
    references: [link(`hub/${HUBS.evening.id}`)],
  });
  write(400, {
    author: by(AWKWARD.arabic),
    body: 'صقور الصحراء جاهزون للبطولة. نراكم الليلة!',
  }).reposts.set(playerId('Mirelle'), begin - 200 * MINUTE);
  write(500, {
    author: by(AWKWARD.longName),
    body: 'We rushed the wrong site again, and it worked again.',
    references: [{type: 'image_upload', url: world.pictures.broken}],
  }).reposts.set(playerId('Jun'), begin - 220 * MINUTE);

  const regulars = (['Mirelle', 'Jun', 'Oona', 'Tarkin_9', 'Ostrava'] as const).map(by);
  for (let i = 0; i < EVERYDAY_POSTS; i++) {
    const isOrganizer = i % 4 === 1;
    const player = dice.pick(WRITERS);
    const tournament = dice.pick(Object.values(TOURNAMENTS));
    const words: Record<string, string> = {
      map: dice.pick(GAMES.siege.maps),
      team: dice.pick(Object.values(TEAMS)).name,
      hub: dice.pick(Object.values(HUBS)).name,
      tournament: tournament.name,
      player: player.name,
    };
    const texts = isOrganizer ? OF_ORGANIZERS : OF_PLAYERS;
    const text = texts[i % texts.length] as string;
    const anybody = i % 3 ? dice.pick(regulars) : user(dice.pick(WRITERS).id);
    const pictures = i % 5 === 2 ? [photo(`post-${i % 24}`)] : [];
    write(260 + i * 75, {
      author: isOrganizer ? organizer(dice.pick(Object.values(ORGANIZERS))) : anybody,
      body: text.replace(/\{(\w+)\}/g, (_, name) => words[name] ?? ''),
      mentions: text.includes('{player}') ? [user(player.id)] : [],
      references: text.includes('**{tournament}')
        ? [link(`championship/${tournament.id}`)]
        : pictures,
    });
  }
  return items;
}
