import type {Page} from 'playwright-core';
import type {TrackedEvent} from '#sandbox/services/tracker';
import type {Item} from '#sandbox/world/feed/item';
import {ORGANIZERS, POSTS, playerId} from '#sandbox/world/story';
import {comesTrue} from '../tests/patience';
import {openAs, openRoute, press, recorded, SANDBOX, sandbox, see, seeNoMore, tap} from './phone';
import {hand} from './targets';

const DEMO = playerId('demo');
const TEXT = /Scrims at nine/;

const openHome = (page: Page) => page.getByRole('tab').first().click();
const card = (page: Page, text: string | RegExp, kind = 'post') =>
  page.getByTestId(kind).filter({hasText: text, visible: true}).last();
const reaction = (page: Page, name: string) => card(page, TEXT).getByRole('button', {name});
const field = (page: Page) => page.getByRole('textbox').filter({visible: true}).last();
const holds = (page: Page, text: string) =>
  page.waitForFunction(
    start => [...document.querySelectorAll('textarea')].some(({value}) => value.startsWith(start)),
    text,
  );

async function choose(page: Page, of: ReturnType<typeof card>, option: string): Promise<void> {
  await of.getByRole('button', {name: 'More', exact: true}).click();
  await tap(page, option);
}

async function comment(page: Page, text: string): Promise<void> {
  await field(page).fill(text);
  await press(page, 'Send');
}

test('a post goes from its author to another player, and all that both can do with it', async () => {
  const {world, control} = sandbox;
  world.feed.answerDelay = undefined;
  const [demo, lumen] = await Promise.all([openAs(), openAs('lumen')]);
  for (const page of [demo, lumen]) page.on('dialog', dialog => dialog.accept());
  const refuseWriting = () => control.fail({method: 'POST', path: '/post/v1/posts', status: 503});

  await openHome(demo);
  await press(demo, 'Create post');
  await field(demo).pressSequentially('Scrims at nine @Mirel');
  await press(demo, 'Mirelle');
  await field(demo).pressSequentially(':jo');
  await tap(demo, ':joy:');
  await field(demo).pressSequentially(`${sandbox.url}/en/news/scrims`);
  const chooser = demo.waitForEvent('filechooser');
  await tap(demo, 'Image');
  await press(demo, 'Gallery');
  await (await chooser).setFiles('sandbox/cdn/highlight.jpg');
  await see(demo, 'Remove');

  // Refused, it comes back whole.
  refuseWriting();
  await press(demo, 'Post');
  await see(demo, /the post could not be created/);
  await openRoute(demo, 'CreatePost');
  await holds(demo, 'Scrims at nine @Mirelle :joy: http');
  await see(demo, 'Remove');
  await press(demo, 'Post');
  await card(demo, TEXT).waitFor();
  const post = world.feed.list(world.demoPlayer)[0]?.item;
  expect(post?.mentions).toMatchObject([{id: playerId('Mirelle')}]);
  expect(post?.references?.map(({type}) => type)).toEqual(['embed', 'image_upload']);

  await openRoute(lumen, 'User', {id: DEMO});
  await press(lumen, 'Follow');
  await see(lumen, 'Following');
  await lumen.reload();
  await openHome(lumen);
  control.fail({path: '/engagement/v1/engagements', status: 400, delay: 300});
  await reaction(lumen, 'Like').click();
  await reaction(lumen, 'Like, 1').waitFor({state: 'detached'});
  control.fail({method: 'POST', path: `/post/v1/posts/${post?.id}/repost`, delay: 500});
  await reaction(lumen, 'Repost').dblclick();
  await reaction(lumen, 'Repost, 1').waitFor();
  await reaction(lumen, 'Like').click();
  await reaction(lumen, 'Like, 1').waitFor();

  await reaction(lumen, 'Comment').click();
  await lumen.getByPlaceholder('Write a comment...').waitFor();
  refuseWriting();
  await comment(lumen, 'I am in');
  await see(lumen, /the comment could not be created/);
  await holds(lumen, 'I am in');
  await press(lumen, 'Send');
  await reaction(lumen, 'Comment, 1').waitFor();
  await comment(lumen, 'Buy cheap skins');
  await reaction(lumen, 'Comment, 2').waitFor();

  // The author hears of it, and tidies up.
  await openRoute(demo, 'Notifications');
  await demo
    .getByText(/commented on your post/)
    .first()
    .click({position: {x: 120, y: 8}});
  await choose(demo, card(demo, 'Buy cheap skins', 'comment'), 'Hide comment');
  await seeNoMore(demo, 'Buy cheap skins');
  await choose(demo, card(demo, 'I am in', 'comment'), 'Pin comment');
  await see(demo, 'Pinned by You');
  await choose(demo, card(demo, TEXT), 'Post stats');
  await see(demo, 'Reposts');
  await press(demo, 'Close');
  await choose(demo, card(demo, TEXT), 'Pin post');
  await card(demo, TEXT).getByText('Pinned by You').waitFor();

  await choose(lumen, card(lumen, TEXT), 'Report post');
  await tap(lumen, 'This post is suspicious or spam');
  await seeNoMore(lumen, TEXT);
  await choose(lumen, card(lumen, /The new season begins/), 'Block ZELVAN');

  await choose(demo, card(demo, TEXT), 'Delete post');
  await demo.getByPlaceholder('Write a comment...').waitFor({state: 'detached'});
  expect(world.feed.postsOf(DEMO)).not.toContain(post);
  await comesTrue(() => world.blocks.of(playerId('lumen')).length, 60_000);
  expect(world.blocks.of(playerId('lumen'))).toHaveLength(1);
});

test('rights and comments whose first answer failed are made up for', async () => {
  const {world, control} = sandbox;
  world.feed.answerDelay = undefined;
  const {id} = POSTS.clutch;
  control.fail({path: '/post/v2/profiles', status: 400});
  control.fail({method: 'GET', path: `/post/v1/posts/${id}/comments`, status: 400});
  const page = await openAs('Jun');
  await openHome(page);
  await page.getByRole('button', {name: 'Create post'}).waitFor();

  await openRoute(page, 'Post', {id, feedId: `${DEMO}_user`});
  await see(page, /went wrong/);
  await comment(page, 'What a round');
  await see(page, 'Clip of the month.');

  // Only a block that the service has taken leaves the post.
  page.on('dialog', dialog => dialog.accept());
  const post = card(page, /One against four/);
  const refuseBlock = async (of: typeof post, option: string) => {
    control.fail({method: 'POST', path: '/blocks/v1/users', status: 400});
    await choose(page, of, option);
    await see(page, 'Something went wrong.');
  };
  await refuseBlock(post, 'Block demo');
  await see(page, 'Clip of the month.');
  await choose(page, post, 'Block demo');
  await seeNoMore(page, 'Clip of the month.');

  await openHome(page);
  await refuseBlock(card(page, /The new season begins/), 'Block ZELVAN');
});

test('a half-written comment outlives a link to another post, which leaves by itself once it is deleted', async () => {
  const {feed} = sandbox.world;
  const page = await openAs();
  await openRoute(page, 'Post', {id: POSTS.clutch.id, feedId: `${DEMO}_user`});
  await see(page, 'Sound on for the last one.');
  await field(page).fill('It was all');
  const [{author}] = feed.postsOf(ORGANIZERS.zelvan.id) as [Item];
  const news = feed.write({author, body: 'The servers are back'});
  const open = () =>
    hand(page, 'incominglink', `${SANDBOX}/en/organizer/${author.id}/zelvan/post/${news.id}`);
  await open();
  await see(page, 'The servers are back');

  feed.remove(news);
  await open();
  await see(page, 'Sound on for the last one.');
  await holds(page, 'It was all');
});

test('a post that is seen twice and pressed once reaches the tracker once of each', async () => {
  const page = await openAs('Oona', {clockAheadMs: 0, isAtNoon: true});
  const session = await page.evaluate(() => JSON.parse(localStorage.trackingSession).id as string);
  const told = (type: string) =>
    recorded<TrackedEvent>('tracked-events')
      .filter(event => event.tracking_session_id === session && event.type.endsWith(type))
      .map(({message}) => message.post_id);
  const until = async (isTold: () => boolean) => {
    while (!isTold()) await page.clock.runFor(1000);
  };
  const like = page.getByRole('button', {name: 'Like'}).first();

  await openHome(page);
  await like.hover();
  await until(() => told('PostViewed').length > 0);
  const seenFirst = told('PostViewed').length;
  await page.mouse.wheel(0, 500);
  await until(() => told('PostViewed').length > seenFirst);
  await page.mouse.wheel(0, -500);
  await like.hover();
  await page.clock.runFor(2000);
  await like.click();
  await until(() => told('PostClicked').length > 0);
  expect(told('PostViewed')).toEqual([...new Set(told('PostViewed'))]);
  expect(told('PostClicked')).toEqual(told('PostViewed').slice(0, 1));
});
