/*
 * Generates the feed's starting content: a few hand-written posts for particular situations, then
 * 300 posts filled in from templates. Both go through addPost, which invents likes, reposts, views
 * and clicks and calls addComment for the replies. Everything shares one seeded random generator
 * and two running counters, so the order of the calls decides the IDs and the random values. Times
 * are counted back from the world's current time.
 */
import {SeededRandom} from '../../drawing/SeededRandom';
import {
  EDGE_CASE_PLAYERS,
  GAMES,
  getCrowdIds,
  getPlayerId,
  HUBS,
  makeId,
  type Nickname,
  ORGANIZERS,
  PLAYERS,
  TEAMS,
  TOURNAMENTS,
} from '../story';
import type {World} from '../world';
import {
  createItem,
  type FeedItem,
  type ItemContent,
  type ProfileRef,
  type Reference,
  toUserRef,
} from './item';

const MINUTE = 60_000;
const EVERYDAY_POSTS = 300;

const getUserRef = (nickname: Nickname) => toUserRef(getPlayerId(nickname));
const toOrganizerRef = ({id}: {id: string}): ProfileRef => ({id, type: 'organizer'});
/**
 * Leaves out the first player in the list and the empty edge case, so neither is drawn at random
 * as an author or mentioned in a template post.
 */
const AUTHORS = PLAYERS.slice(1).filter(({name}) => name !== EDGE_CASE_PLAYERS.empty);

export const COMMENTS = [
  ...['gg :joy:', 'That was clean.', 'Count me in!', 'How did you even see him?', 'Well deserved'],
  ...['I was there, and I still do not believe it.', 'Same time tomorrow?', 'Big if true :)'],
  ...['Teach me that smoke, please', 'See you in the final <3', 'We want a rematch.', 'Let’s go!'],
  'Watched it three times. The timing on the second peek is what wins the round.',
];

/**
 * The words in braces are keys of the placeholders in createSeededItems. An unknown key would be
 * replaced by nothing.
 */
const PLAYER_POSTS = [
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
const ORGANIZER_POSTS = [
  'Sign-ups for **{tournament}** are open. Bring your five.',
  'Team of the week: **{team}**, unbeaten on {map}.',
  'A new leaderboard has begun in {hub}. Everybody starts from zero.',
  'Play of the day goes to @{player} for that hold on {map}.',
  'The servers of {hub} have moved. Tell us how your ping is doing.',
];

export const RELEASE_NOTES = `**The new season begins on Monday.** Here is what changes.

Saltworks and Terraces join the pool, and the veto is two bans shorter, so that you are in the server a minute sooner. Levels are softly reset: your first five matches count double, and after them you stand where you belong.

Leaving a match now costs more the second time in a week, and nothing when the server was at fault. Hubs get leaderboards that their organizers can run by the week or by the month, and every tournament shows its prizes before you join.

Thank you for the thousands of reports and ideas. Keep them coming, we read them all.`;

/** Creates the posts and comments that exist when the sandbox starts. */
export function createSeededItems(world: World): FeedItem[] {
  // The seed is fixed and all draws below share this generator, so adding, removing or moving a
  // draw changes the content that is created after it.
  const random = new SeededRandom('feed');
  // The 1 is added so that max itself can be drawn after rounding down. A fraction is fine: a max
  // of 2.5 gives 0 to 3.
  const getRandomInteger = (max: number) => Math.floor(random.between(0, max + 1));
  const startTime = world.now();
  const items: FeedItem[] = [];
  let lastCommentNumber = 0;

  const createPhoto = (name: string): Reference => ({
    type: 'image_upload',
    url: world.pictures.getPhotoUrl(name),
  });
  const createLink = (path: string): Reference => ({type: 'embed', url: `${world.url}/en/${path}`});

  function addComment(
    post: FeedItem,
    author: ProfileRef,
    body: string,
    totalComments: number,
  ): FeedItem {
    // Spreads the comments evenly over the first half of the post's age, oldest first. With 64
    // comments on a post from 55 minutes ago, the first comes about 26 seconds after the post and
    // the last 27.5 minutes after it. This must be calculated before createItem adds the comment
    // to the post, because it uses the current number of comments.
    const time =
      post.time +
      Math.round(((startTime - post.time) * (post.comments.length + 1)) / totalComments / 2);
    const comment = createItem(makeId(8, ++lastCommentNumber), time, {author, body}, post);
    // Draws of 0 to 5 give no likes, and 6 to 12 give one to seven, so almost half of the comments
    // have none.
    comment.likes = new Set(getCrowdIds(Math.max(0, getRandomInteger(12) - 5)));
    items.push(comment);
    return comment;
  }

  let lastPostNumber = 0;
  // If the comment count is omitted, it is drawn: 0 to 2 give no comments, and 3 to 7 give one to
  // five. Passing a count, even 0, skips that draw.
  function addPost(
    minutesAgo: number,
    content: ItemContent,
    commentCount = Math.max(0, getRandomInteger(7) - 2),
  ): FeedItem {
    // Subtracting the post number, in milliseconds, keeps posts for the same minute from sharing a
    // time. The number has already been raised for the ID, so the first post is moved back by 1
    // ms.
    const post = createItem(
      makeId(7, ++lastPostNumber),
      startTime - minutesAgo * MINUTE - lastPostNumber,
      content,
    );
    const maxLikes = content.author.type === 'organizer' ? 400 : 40;
    post.likes = new Set(getCrowdIds(getRandomInteger(maxLikes)));
    // At most about an eighth as many reposts as likes. They get the post's own time, so they
    // don't move the post up in anybody's feed.
    for (const id of getCrowdIds(getRandomInteger(post.likes.size / 8)))
      post.reposts.set(id, post.time);
    // Views always exceed or equal likes: 10 likes give 230 to 280 views.
    post.views = post.likes.size * 23 + getRandomInteger(50);
    post.clicks
      .set('profile_link', getRandomInteger(maxLikes))
      .set('embed', getRandomInteger(maxLikes));
    items.push(post);
    // Starting at a random text and then going in order avoids repeats under a post until all 13
    // texts are used. The modulo also covers a first index equal to the length.
    const firstIndex = getRandomInteger(COMMENTS.length);
    for (let i = 0; i < commentCount; i++) {
      const body = COMMENTS[(firstIndex + i) % COMMENTS.length] as string;
      addComment(post, toUserRef(random.pick(AUTHORS).id), body, commentCount);
    }
    return post;
  }

  // This post and its first comment must be created first, because `POSTS` contains their IDs.
  const clutch = addPost(
    95,
    {
      author: getUserRef('demo'),
      body: 'One against four on Harbour, with nine seconds left. Thanks for the call, @Mirelle',
      mentions: [getUserRef('Mirelle')],
      references: [{type: 'video', url: `${world.url}/en/videos/highlight`}],
    },
    0,
  );
  // The total of 4 only sets the spacing. These three comments come about 12, 24 and 36 minutes
  // after the post.
  addComment(clutch, getUserRef('demo'), 'Sound on for the last one.', 4);
  addComment(clutch, getUserRef('Mirelle'), 'I only said “left”. The rest was you :joy:', 4);
  addComment(clutch, getUserRef('Jun'), 'Clip of the month.', 4);

  addPost(4, {
    author: getUserRef('Mirelle'),
    body: `${TEAMS.fiveAlive.name} are ready for the ${TOURNAMENTS.winterCup.name}. Last practice done, @Jun even hit a smoke :joy:`,
    mentions: [getUserRef('Jun')],
    references: [createPhoto('practice')],
  });
  addPost(18, {
    author: toOrganizerRef(ORGANIZERS.northwind),
    body: `Check-in for the **${TOURNAMENTS.winterCup.name}** is about to open. Good luck, everybody!`,
    references: [createLink(`championship/${TOURNAMENTS.winterCup.id}`)],
  });
  // The reposts must be added oldest first, because Feed.getEntries reverses them to find the
  // latest. For a viewer who follows Jun, this post from 240 minutes ago can thus appear as 31
  // minutes old.
  addPost(240, {
    author: getUserRef(EDGE_CASE_PLAYERS.cyrillic),
    body: 'Северное сияние в финале! Спасибо всем, кто болел за нас <3',
  })
    .reposts.set(getPlayerId('Oona'), startTime - 40 * MINUTE)
    .set(getPlayerId('Jun'), startTime - 31 * MINUTE);
  const releaseNotes = {author: toOrganizerRef(ORGANIZERS.zelvan), body: RELEASE_NOTES};
  // The count must stay at 20 or more for the lines below, which pin the third comment and hide
  // the eleventh to the twentieth.
  const thread = addPost(55, {...releaseNotes, references: [createLink('news/season')]}, 64);
  thread.isPinned = true;
  (thread.comments[2] as FeedItem).isPinned = true;
  for (const spam of thread.comments.slice(10, 20)) spam.isHidden = true;
  // Both flags are needed: Feed.canSee checks only the one on the item, while the one on the
  // picture is passed on in the record.
  addPost(130, {
    author: getUserRef('Oona'),
    body: 'What is left of my mouse after that last round.',
    references: [{...createPhoto('mouse'), is_sensitive_content: true}],
  }).isSensitive = true;
  addPost(170, {
    author: getUserRef('Jun'),
    body: `Come and play with us: ${createLink(`hub/${HUBS.evening.id}`).url}`,
    references: [createLink(`hub/${HUBS.evening.id}`)],
  });
  addPost(400, {
    author: getUserRef(EDGE_CASE_PLAYERS.arabic),
    body: 'صقور الصحراء جاهزون للبطولة. نراكم الليلة!',
  }).reposts.set(getPlayerId('Mirelle'), startTime - 200 * MINUTE);
  addPost(500, {
    author: getUserRef(EDGE_CASE_PLAYERS.longName),
    body: 'We rushed the wrong site again, and it worked again.',
    references: [{type: 'image_upload', url: world.pictures.broken}],
  }).reposts.set(getPlayerId('Jun'), startTime - 220 * MINUTE);

  const regulars = (['Mirelle', 'Jun', 'Oona', 'Tarkin_9', 'Ostrava'] as const).map(getUserRef);
  for (let i = 0; i < EVERYDAY_POSTS; i++) {
    // Posts 1, 5, 9 and so on come from organizers, 75 of the 300.
    const isOrganizer = i % 4 === 1;
    const player = random.pick(AUTHORS);
    const tournament = random.pick(Object.values(TOURNAMENTS));
    // All values are drawn even if the text uses none of them, so editing a template doesn't shift
    // the later draws.
    const placeholders: Record<string, string> = {
      map: random.pick(GAMES.siege.maps),
      team: random.pick(Object.values(TEAMS)).name,
      hub: random.pick(Object.values(HUBS)).name,
      tournament: tournament.name,
      player: player.name,
    };
    const texts = isOrganizer ? ORGANIZER_POSTS : PLAYER_POSTS;
    const text = texts[i % texts.length] as string;
    // Two of three player posts come from the regulars, and the others from any of the authors.
    const playerAuthor = i % 3 ? random.pick(regulars) : toUserRef(random.pick(AUTHORS).id);
    const pictures = i % 5 === 2 ? [createPhoto(`post-${i % 24}`)] : [];
    // The posts are 75 minutes apart and reach back almost 16 days. Only the organizers' sign-up
    // text has the tournament in bold, so only that text gets a championship link.
    addPost(260 + i * 75, {
      author: isOrganizer ? toOrganizerRef(random.pick(Object.values(ORGANIZERS))) : playerAuthor,
      body: text.replace(/\{(\w+)\}/g, (_, name) => placeholders[name] ?? ''),
      mentions: text.includes('{player}') ? [toUserRef(player.id)] : [],
      references: text.includes('**{tournament}')
        ? [createLink(`championship/${tournament.id}`)]
        : pictures,
    });
  }
  // The items are in order of creation, not of time; Feed.getEntries does the sorting.
  return items;
}
