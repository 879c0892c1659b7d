import {toUserRef} from '#sandbox/world/feed/item';
import {getPlayerId, ORGANIZERS, POSTS} from '#sandbox/world/story';
import {NO_FAULTS} from '../network';
import type {SimulatedPhone} from '../phone';
import type {Page, RenderedApp} from '../renderedApp';
import type {Simulation, SimulationStep} from '../simulation';
import {createRenderedArea} from './renderedArea';

/** The text field and the send button of each page on which players can write. */
const COMPOSERS: Record<string, [field: string, button: string]> = {
  Post: ['Write a comment...', 'Send'],
  CreatePost: ['Post to your friends & followers…', 'Post'],
};

/** The options in the menus that the "More" buttons open. */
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
    return isOpen ? 'starts a post' : undefined;
  }
  const [field, button] = composer;
  const previousText = await phone.run(app => app.getFieldValue(field));
  if (previousText === undefined) return undefined;
  // If sending has failed before, the text is in the field again.
  const body = previousText || `${phone.name}'s words no. ${simulation.log.length}.`;
  if (!previousText) await phone.run(app => app.typeText(field, body));
  const buttons = simulation.random.boolean(0.3) ? ['Image', 'Gallery', button] : [button];
  for (const label of buttons) {
    await simulation.advanceTime(1000);
    await phone.run(app => app.pressButton(label));
  }
  await simulation.advanceTime(simulation.random.pick([1000, 15_000]));
  // The text may not have been sent yet, because a sheet covers the button or a picture is still
  // uploading.
  const isOpen = phone.app.getPages()[0]?.name === pageName;
  const remainingText = isOpen ? await phone.run(app => app.getFieldValue(field)) : '';
  if (remainingText !== '' && !isStoredOnPhone(phone, body)) return `types "${body}"`;
  // Sending has failed and the text is in the field again, so send it again.
  if (remainingText) await phone.run(app => app.pressButton(button));
  // The service stores mentions in another format, so `findWritingFaults` couldn't find this text.
  if (!body.includes('@') && !simulation.writtenMessages.some(one => one.body === body)) {
    simulation.writtenMessages.push({phone, author: phone.playerId, channelId: pageName, body});
  }
  return `sends "${body}"${buttons.length > 1 ? ' with a picture' : ''}`;
};

const LIKEABLE: Page[] = [
  {name: 'Organizer', params: {id: ORGANIZERS.zelvan.id}},
  {name: 'Post', params: {id: POSTS.clutch.id, feedId: `${getPlayerId('demo')}_user`}},
];

/** Simulates posts, comments, followed players, and the rendered chat screens. */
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
  // `Messages` is in this list because a chat that has been open for a while renders other rows
  // than a newly opened chat.
  staticPages: ['Home', 'Organizer', 'Post', 'User', 'WhoToFollow', 'Messages'],
  otherPlayersButtons: ['feed/mention', 'notify'],
  changingPages: {Notifications: 'notify'},
  steps: {
    writePostOrComment,
    writeAnother: writePostOrComment,
    /** Presses a random button of a random post or comment. */
    async pressPostButton(phone, simulation) {
      const {random} = simulation;
      const press = (words: string) => phone.run(app => app.pressButton(words, random.pick));
      const button = random.pick(['Like', 'Like', 'Repost', 'Comment', 'Follow', 'More', 'More']);
      if (!(await press(button))) return undefined;
      if (button !== 'More') return `presses a "${button}" button`;
      await simulation.advanceTime(1000);
      const options = await phone.run(app => app.findVisible(OPTIONS));
      const option = options.length ? random.pick(options) : 'Cancel';
      return (await press(option)) ? `chooses "${option}"` : 'presses a "More" button';
    },
    async pressRandomText(phone, {random}) {
      const words = random.pick(await phone.run(app => app.getTexts()));
      return words && (await phone.run(app => app.pressButton(words)))
        ? `taps "${words}"`
        : undefined;
    },
    async search(phone, simulation) {
      const letters = simulation.random.pick(['mir', 'five']);
      if (!(await phone.run(app => app.openPage({name: 'GlobalSearch'})))) return undefined;
      await simulation.advanceTime(1000);
      const isTyped = await phone.run(app => app.typeText('Search', letters));
      return isTyped ? `searches for "${letters}"` : undefined;
    },
    async sendChatMessage(phone, simulation) {
      const channel = {channelId: getPlayerId('Mirelle'), channelType: 'USER'};
      const body = `Is anybody there? ${simulation.log.length}`;
      if (!(await phone.run(app => app.openPage({name: 'Messages', params: channel}))))
        return undefined;
      await simulation.advanceTime(2000);
      if (!(await phone.run(app => app.typeText('Message Mirelle', body)))) return undefined;
      await simulation.advanceTime(500);
      return (await phone.run(app => app.pressButton('Send'))) ? `sends "${body}"` : undefined;
    },
    /** Another player changes or deletes one of the latest posts in the player's feed. */
    changePostAsOther(phone, {random, network}) {
      const {world} = network.platform;
      const {feed} = world;
      const {item} = random.pick(feed.getEntries(world.getPlayer(phone.playerId)).slice(0, 5));
      const jun = toUserRef(getPlayerId('Jun'));
      const actions = {
        likes: () => feed.like(item, jun.id),
        'comments on': () => feed.publish({author: jun, body: 'What a round'}, item),
        deletes: () => feed.remove(item),
      };
      const [what, act] = random.pick(Object.entries(actions));
      act();
      return `another player ${what} "${item.body.slice(0, 30)}"`;
    },
  },
  /**
   * Likes posts while a slow response is arriving that doesn't include these likes yet. The app
   * must not undo the likes.
   */
  async runFinalSteps(phone, simulation) {
    const {random, network} = simulation;
    const refresh = () => phone.run(app => app.pullToRefresh());
    const hasPosts = (await phone.run(app => app.findVisible(['Like']))).length > 0;
    if (!hasPosts) await phone.run(app => app.openPage(random.pick(LIKEABLE)));
    await simulation.advanceTime(5000);
    await refresh();
    await simulation.advanceTime(5000);
    network.conditions = {faults: ['delayed response'], rate: 1};
    await refresh();
    await simulation.advanceTime(200);
    network.conditions = NO_FAULTS;
    for (let press = 0; press < 3; press++) {
      const isPressed = await phone.run(app => app.pressButton('Like', random.pick));
      if (isPressed) simulation.addToLog(phone.name, '— presses a "Like" button');
      await simulation.advanceTime(500);
    }
  },
  findFaults: findWritingFaults,
  // The following differences are correct:
  // - CreatePost, "Write a comment...": an unsent text exists only on the phone on which it was
  //   typed.
  // - GlobalSearch: the other phone hasn't searched for anything.
  // - Messages: a phone may render an additional row at the upper edge. The `chat` area compares
  //   the messages.
  // - ChatMemberList: the app knows the members of a room only after the room has been open.
  // - User: the number of matches comes from cached statistics.
  // - Post, "Jun" or "Mirelle": the names that the app suggests for mentions in an unsent text.
  // - Post, "You reposted": the feed shows the reason for a post only after it has been reloaded.
  // - "Sensitive content": a picture stays visible after the player has chosen to see it.
  isAcceptable: difference =>
    /^(CreatePost|GlobalSearch|Messages|ChatMemberList) |^User .* match(es)? is |Write a comment\.\.\. is absent/.test(
      difference,
    ) ||
    /^Post .*\.((Jun|Mirelle) is \d, not|You reposted is absent)/.test(difference) ||
    /\.(Sensitive content|This picture contains|See image)/.test(difference),
});

/** Checks that each text has reached the service exactly once, or is still stored on the phone. */
function findWritingFaults({writtenMessages, network}: Simulation<RenderedApp>): string[] {
  const {feed} = network.platform.world;
  return writtenMessages.flatMap(({phone, body}) => {
    const count = [...feed.allItems, ...feed.removedItems].filter(
      item => item.body === body,
    ).length;
    const createFault = (what: string) => [`${phone.name} has written "${body}": ${what}`];
    if (count > 1) return createFault(`arrived ${count} times`);
    return count || isStoredOnPhone(phone, body)
      ? []
      : createFault('lost without an error message');
  });
}
