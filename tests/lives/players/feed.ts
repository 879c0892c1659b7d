import {user} from '#sandbox/world/feed/item';
import {ORGANIZERS, POSTS, playerId} from '#sandbox/world/story';
import type {Drawn, Page} from '../drawn';
import type {Evening, Step} from '../evening';
import {CALM} from '../network';
import type {Phone} from '../phone';
import {drawnArea} from './drawnArea';

/** The field in which one writes, and what sends it. */
const COMPOSERS: Record<string, [field: string, button: string]> = {
  Post: ['Write a comment...', 'Send'],
  CreatePost: ['Post to your friends & followers…', 'Post'],
};

/** Under "More". */
const OPTIONS = [
  ...['Pin post', 'Unpin post', 'Delete post', 'Report post', 'Pin comment', 'Unpin comment'],
  ...['Hide comment', 'Delete comment', 'Report comment', 'Block Jun', 'Block Mirelle'],
];

const isKept = ({disk}: Phone<Drawn>, body: string) =>
  [...disk.values()].some(slice => slice.includes(body));

const writes: Step<Drawn> = async (phone, evening) => {
  const place = phone.app.pages()[0]?.name ?? '';
  const composer = COMPOSERS[place];
  if (!composer) {
    const isOpen = await phone.does(app => app.open({name: 'CreatePost'}));
    return isOpen ? 'begins a post' : undefined;
  }
  const [field, button] = composer;
  const before = await phone.does(app => app.typed(field));
  if (before === undefined) return undefined;
  // What has failed comes back into the field.
  const body = before || `${phone.name}'s words no. ${evening.story.length}.`;
  if (!before) await phone.does(app => app.type(field, body));
  const words = evening.chance.happens(0.3) ? ['Image', 'Gallery', button] : [button];
  for (const one of words) {
    await evening.pass(1000);
    await phone.does(app => app.press(one));
  }
  await evening.pass(evening.chance.pick([1000, 15_000]));
  // A sheet may have opened over the button, or a picture still be on its way.
  const isOpen = phone.app.pages()[0]?.name === place;
  const after = isOpen ? await phone.does(app => app.typed(field)) : '';
  if (after !== '' && !isKept(phone, body)) return `types "${body}"`;
  // What has failed comes back, and is sent again.
  if (after) await phone.does(app => app.press(button));
  // A mention reads otherwise at the service.
  if (!body.includes('@') && !evening.written.some(one => one.body === body)) {
    evening.written.push({phone, author: phone.playerId, channelId: place, body});
  }
  return `sends "${body}"${words.length > 1 ? ' with a picture' : ''}`;
};

const LIKEABLE: Page[] = [
  {name: 'Organizer', params: {id: ORGANIZERS.zelvan.id}},
  {name: 'Post', params: {id: POSTS.clutch.id, feedId: `${playerId('demo')}_user`}},
];

/** Posts, comments, whom one follows, and the chats as they are drawn. */
export const feed = drawnArea({
  pages: [
    ...(['Home', 'Post', 'Organizer', 'User', 'WhoToFollow', 'Notifications'] as const),
    ...(['Chats', 'Messages', 'ChatMemberList', 'NewChat'] as const),
    ...(['GlobalSearch', 'SeeAllSearchResults'] as const),
  ],
  leadsTo: ['CreatePost', 'ImagePreview'],
  presses: [
    ...['Following', 'Unfollow', 'Unblock', 'Retry', 'See more', 'Cancel'],
    'I’m not interested in this post',
  ],
  // A chat that has been open draws others of its rows than one that has just been opened.
  still: ['Home', 'Organizer', 'Post', 'User', 'WhoToFollow', 'Messages'],
  others: ['feed/mention', 'notify'],
  lists: {Notifications: 'notify'},
  steps: {
    writes,
    writesMore: writes,
    /** Any post's or comment's, and not always the last one's. */
    async reacts(phone, evening) {
      const {chance} = evening;
      const press = (words: string) => phone.does(app => app.press(words, chance.pick));
      const button = chance.pick(['Like', 'Like', 'Repost', 'Comment', 'Follow', 'More', 'More']);
      if (!(await press(button))) return undefined;
      if (button !== 'More') return `presses one "${button}"`;
      await evening.pass(1000);
      const options = await phone.does(app => app.among(OPTIONS));
      const option = options.length ? chance.pick(options) : 'Cancel';
      return (await press(option)) ? `chooses "${option}"` : 'presses one "More"';
    },
    async taps(phone, {chance}) {
      const words = chance.pick(await phone.does(app => app.texts()));
      return words && (await phone.does(app => app.press(words))) ? `taps "${words}"` : undefined;
    },
    async searches(phone, evening) {
      const letters = evening.chance.pick(['mir', 'five']);
      if (!(await phone.does(app => app.open({name: 'GlobalSearch'})))) return undefined;
      await evening.pass(1000);
      const isTyped = await phone.does(app => app.type('Search', letters));
      return isTyped ? `searches for "${letters}"` : undefined;
    },
    async chats(phone, evening) {
      const channel = {channelId: playerId('Mirelle'), channelType: 'USER'};
      const body = `Is anybody there? ${evening.story.length}`;
      if (!(await phone.does(app => app.open({name: 'Messages', params: channel}))))
        return undefined;
      await evening.pass(2000);
      if (!(await phone.does(app => app.type('Message Mirelle', body)))) return undefined;
      await evening.pass(500);
      return (await phone.does(app => app.press('Send'))) ? `sends "${body}"` : undefined;
    },
    /** What happens to the posts that the player reads. */
    othersMeddle(phone, {chance, network}) {
      const {world} = network.platform;
      const {feed} = world;
      const {item} = chance.pick(feed.list(world.player(phone.playerId)).slice(0, 5));
      const jun = user(playerId('Jun'));
      const deeds = {
        'likes it': () => feed.like(item, jun.id),
        'answers it': () => feed.write({author: jun, body: 'What a round'}, item),
        'deletes it': () => feed.remove(item),
      };
      const [what, act] = chance.pick(Object.entries(deeds));
      act();
      return `"${item.body.slice(0, 30)}": somebody ${what}`;
    },
  },
  /** On a slow line a page comes as it was before the player's last likes. */
  async lastly(phone, evening) {
    const {chance, network} = evening;
    const pull = () => phone.does(app => app.pull());
    const isThere = (await phone.does(app => app.among(['Like']))).length > 0;
    if (!isThere) await phone.does(app => app.open(chance.pick(LIKEABLE)));
    await evening.pass(5000);
    await pull();
    await evening.pass(5000);
    network.weather = {faults: ['a late answer'], rate: 1};
    await pull();
    await evening.pass(200);
    network.weather = CALM;
    for (let left = 3; left > 0; left--) {
      const isPressed = await phone.does(app => app.press('Like', chance.pick));
      if (isPressed) evening.tell(phone.name, '— presses one "Like"');
      await evening.pass(500);
    }
  },
  judge: judgeWriting,
  // A profile counts by statistics that are held, however old; what isn't sent is the phone's own, what
  // is searched for, and whom it offers to mention there. A picture that the player has uncovered stays so.
  // Of a chat one phone draws a row more at its upper edge; what it holds is for the chat's players to judge.
  // Who is in a room is known once that has been opened.
  // Why a post stands in the feed is said above it once that has been read again.
  isRight: difference =>
    /^(CreatePost|GlobalSearch|Messages|ChatMemberList) |^User .* match(es)? is |Write a comment\.\.\. is absent/.test(
      difference,
    ) ||
    /^Post .*\.((Jun|Mirelle) is \d, not|You reposted is absent)/.test(difference) ||
    /\.(Sensitive content|This picture contains|See image)/.test(difference),
});

/** Everything that was written is at the service once, or waits on the phone. */
function judgeWriting({written, network}: Evening<Drawn>): string[] {
  const {feed} = network.platform.world;
  return written.flatMap(({phone, body}) => {
    const count = [...feed.all, ...feed.removed].filter(item => item.body === body).length;
    const tell = (what: string) => [`${phone.name} has written "${body}": ${what}`];
    if (count > 1) return tell(`there ${count} times`);
    return count || isKept(phone, body) ? [] : tell('lost without a word');
  });
}
