import {toUserRef} from '#sandbox/world/feed/item';
import {getPlayerId, ORGANIZERS, POSTS} from '#sandbox/world/story';
import {NO_FAULTS} from '../network';
import type {SimulatedPhone} from '../phone';
import type {Page, RenderedApp} from '../renderedApp';
import type {Simulation, SimulationStep} from '../simulation';
import {createRenderedArea} from './renderedArea';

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

const isStoredOnPhone = ({disk}: SimulatedPhone<RenderedApp>, body: string) =>
  [...disk.values()].some(slice => slice.includes(body));

const writePostOrComment: SimulationStep<RenderedApp> = async (phone, simulation) => {
  const pageName = phone.app.getPages()[0]?.name ?? '';
  const composer = COMPOSERS[pageName];
  if (!composer) {
    const isOpen = await phone.run(app => app.openPage({name: 'CreatePost'}));
    return isOpen ? 'begins a post' : undefined;
  }
  const [field, button] = composer;
  const previousText = await phone.run(app => app.getFieldValue(field));
  if (previousText === undefined) return undefined;
  // What has failed comes back into the field.
  const body = previousText || `${phone.name}'s words no. ${simulation.log.length}.`;
  if (!previousText) await phone.run(app => app.typeText(field, body));
  const words = simulation.random.boolean(0.3) ? ['Image', 'Gallery', button] : [button];
  for (const one of words) {
    await simulation.advanceTime(1000);
    await phone.run(app => app.pressButton(one));
  }
  await simulation.advanceTime(simulation.random.pick([1000, 15_000]));
  // A sheet may have opened over the button, or a picture still be on its way.
  const isOpen = phone.app.getPages()[0]?.name === pageName;
  const remainingText = isOpen ? await phone.run(app => app.getFieldValue(field)) : '';
  if (remainingText !== '' && !isStoredOnPhone(phone, body)) return `types "${body}"`;
  // What has failed comes back, and is sent again.
  if (remainingText) await phone.run(app => app.pressButton(button));
  // A mention reads otherwise at the service.
  if (!body.includes('@') && !simulation.writtenMessages.some(one => one.body === body)) {
    simulation.writtenMessages.push({phone, author: phone.playerId, channelId: pageName, body});
  }
  return `sends "${body}"${words.length > 1 ? ' with a picture' : ''}`;
};

const LIKEABLE: Page[] = [
  {name: 'Organizer', params: {id: ORGANIZERS.zelvan.id}},
  {name: 'Post', params: {id: POSTS.clutch.id, feedId: `${getPlayerId('demo')}_user`}},
];

/** Posts, comments, whom one follows, and the chats as they are drawn. */
export const feed = createRenderedArea({
  pages: [
    ...(['Home', 'Post', 'Organizer', 'User', 'WhoToFollow', 'Notifications'] as const),
    ...(['Chats', 'Messages', 'ChatMemberList', 'NewChat'] as const),
    ...(['GlobalSearch', 'SeeAllSearchResults'] as const),
  ],
  reachablePages: ['CreatePost', 'ImagePreview'],
  buttons: [
    ...['Following', 'Unfollow', 'Unblock', 'Retry', 'See more', 'Cancel'],
    'I’m not interested in this post',
  ],
  // A chat that has been open draws others of its rows than one that has just been opened.
  staticPages: ['Home', 'Organizer', 'Post', 'User', 'WhoToFollow', 'Messages'],
  otherPlayersButtons: ['feed/mention', 'notify'],
  changingPages: {Notifications: 'notify'},
  steps: {
    writes: writePostOrComment,
    writesMore: writePostOrComment,
    /** Any post's or comment's, and not always the last one's. */
    async reacts(phone, simulation) {
      const {random} = simulation;
      const press = (words: string) => phone.run(app => app.pressButton(words, random.pick));
      const button = random.pick(['Like', 'Like', 'Repost', 'Comment', 'Follow', 'More', 'More']);
      if (!(await press(button))) return undefined;
      if (button !== 'More') return `presses one "${button}"`;
      await simulation.advanceTime(1000);
      const options = await phone.run(app => app.findVisible(OPTIONS));
      const option = options.length ? random.pick(options) : 'Cancel';
      return (await press(option)) ? `chooses "${option}"` : 'presses one "More"';
    },
    async taps(phone, {random}) {
      const words = random.pick(await phone.run(app => app.getTexts()));
      return words && (await phone.run(app => app.pressButton(words)))
        ? `taps "${words}"`
        : undefined;
    },
    async searches(phone, simulation) {
      const letters = simulation.random.pick(['mir', 'five']);
      if (!(await phone.run(app => app.openPage({name: 'GlobalSearch'})))) return undefined;
      await simulation.advanceTime(1000);
      const isTyped = await phone.run(app => app.typeText('Search', letters));
      return isTyped ? `searches for "${letters}"` : undefined;
    },
    async chats(phone, simulation) {
      const channel = {channelId: getPlayerId('Mirelle'), channelType: 'USER'};
      const body = `Is anybody there? ${simulation.log.length}`;
      if (!(await phone.run(app => app.openPage({name: 'Messages', params: channel}))))
        return undefined;
      await simulation.advanceTime(2000);
      if (!(await phone.run(app => app.typeText('Message Mirelle', body)))) return undefined;
      await simulation.advanceTime(500);
      return (await phone.run(app => app.pressButton('Send'))) ? `sends "${body}"` : undefined;
    },
    /** What happens to the posts that the player reads. */
    othersMeddle(phone, {random, network}) {
      const {world} = network.platform;
      const {feed} = world;
      const {item} = random.pick(feed.getEntries(world.getPlayer(phone.playerId)).slice(0, 5));
      const jun = toUserRef(getPlayerId('Jun'));
      const actions = {
        'likes it': () => feed.like(item, jun.id),
        'answers it': () => feed.publish({author: jun, body: 'What a round'}, item),
        'deletes it': () => feed.remove(item),
      };
      const [what, act] = random.pick(Object.entries(actions));
      act();
      return `"${item.body.slice(0, 30)}": somebody ${what}`;
    },
  },
  /** On a slow line a page comes as it was before the player's last likes. */
  async runFinalSteps(phone, simulation) {
    const {random, network} = simulation;
    const pull = () => phone.run(app => app.pullToRefresh());
    const isThere = (await phone.run(app => app.findVisible(['Like']))).length > 0;
    if (!isThere) await phone.run(app => app.openPage(random.pick(LIKEABLE)));
    await simulation.advanceTime(5000);
    await pull();
    await simulation.advanceTime(5000);
    network.conditions = {faults: ['a late answer'], rate: 1};
    await pull();
    await simulation.advanceTime(200);
    network.conditions = NO_FAULTS;
    for (let left = 3; left > 0; left--) {
      const isPressed = await phone.run(app => app.pressButton('Like', random.pick));
      if (isPressed) simulation.addToLog(phone.name, '— presses one "Like"');
      await simulation.advanceTime(500);
    }
  },
  findFaults: findWritingFaults,
  // A profile counts by statistics that are held, however old; what isn't sent is the phone's own, what
  // is searched for, and whom it offers to mention there. A picture that the player has uncovered stays so.
  // Of a chat one phone draws a row more at its upper edge; what it holds is for the chat's players to judge.
  // Who is in a room is known once that has been opened.
  // Why a post stands in the feed is said above it once that has been read again.
  isAcceptable: difference =>
    /^(CreatePost|GlobalSearch|Messages|ChatMemberList) |^User .* match(es)? is |Write a comment\.\.\. is absent/.test(
      difference,
    ) ||
    /^Post .*\.((Jun|Mirelle) is \d, not|You reposted is absent)/.test(difference) ||
    /\.(Sensitive content|This picture contains|See image)/.test(difference),
});

/** Everything that was written is at the service once, or waits on the phone. */
function findWritingFaults({writtenMessages, network}: Simulation<RenderedApp>): string[] {
  const {feed} = network.platform.world;
  return writtenMessages.flatMap(({phone, body}) => {
    const count = [...feed.allItems, ...feed.removedItems].filter(
      item => item.body === body,
    ).length;
    const createFault = (what: string) => [`${phone.name} has written "${body}": ${what}`];
    if (count > 1) return createFault(`there ${count} times`);
    return count || isStoredOnPhone(phone, body) ? [] : createFault('lost without a word');
  });
}
