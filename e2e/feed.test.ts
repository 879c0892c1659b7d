/*
 * Runs the feed in the browser, from writing and reacting to moderating, uploading and tracking,
 * and checks the outcome in the sandbox world or its records. Tests prepare a failure with
 * `control.addFault`, trigger it through the page, and then repeat the action to prove that
 * nothing the player entered was lost. The small locator helpers are evaluated anew on each use,
 * so they can be called before or after a screen changes. Listeners for file choosers and
 * responses are created before the action that causes them.
 */
import type {Page} from 'playwright-core';
import sharp from 'sharp';
import type {TrackedEvent} from '#sandbox/services/tracker';
import type {FeedItem} from '#sandbox/world/feed/item';
import {getPlayerId, ORGANIZERS, POSTS} from '#sandbox/world/story';
import {waitUntilTrue} from '../tests/waitUntilTrue';
import {dispatchWindowEvent} from './expectedScreens';
import {
  getSandboxRecords,
  openAppAs,
  openRoute,
  press,
  SANDBOX,
  sandbox,
  see,
  seeNoMore,
  tap,
} from './setup';

const DEMO = getPlayerId('demo');
const POST_TEXT = /Scrims at nine/;

const openHome = (page: Page) => page.getByRole('tab').first().click();
/**
 * `kind` is the test id, `post` or `comment`. When several visible cards contain the text, the
 * last one in the document is used.
 */
const getCard = (page: Page, text: string | RegExp, kind = 'post') =>
  page.getByTestId(kind).filter({hasText: text, visible: true}).last();
/**
 * Names match by substring, so `Like` finds the button with or without a count, while `Like, 1`
 * requires the count.
 */
const getReactionButton = (page: Page, name: string) =>
  getCard(page, POST_TEXT).getByRole('button', {name});
const getTextField = (page: Page) => page.getByRole('textbox').filter({visible: true}).last();
/**
 * Compares just the beginning, so a caller can leave out the end of a text, such as a link with
 * the sandbox's address.
 */
const waitForTextFieldValue = (page: Page, text: string) =>
  page.waitForFunction(
    start => [...document.querySelectorAll('textarea')].some(({value}) => value.startsWith(start)),
    text,
  );

async function chooseOption(
  page: Page,
  card: ReturnType<typeof getCard>,
  option: string,
): Promise<void> {
  // "More" is searched within the card, because other cards have one too. The option is searched
  // on the whole page.
  await card.getByRole('button', {name: 'More', exact: true}).click();
  await tap(page, option);
}

async function sendComment(page: Page, text: string): Promise<void> {
  // `fill` replaces what the field contained. To resend a comment that was kept after an error,
  // press "Send" alone.
  await getTextField(page).fill(text);
  await press(page, 'Send');
}

test('two players create, like, repost, comment on, moderate, report and delete a post', async () => {
  const {world, control} = sandbox;
  world.feed.replyDelay = undefined;
  const [demo, lumen] = await Promise.all([openAppAs(), openAppAs('lumen')]);
  // Once a page has a dialog listener, the listener must answer, or the page stays blocked.
  // Without one, Playwright would dismiss the confirmations and nothing would be deleted or
  // blocked.
  for (const page of [demo, lumen]) page.on('dialog', dialog => dialog.accept());
  const failNextPost = () =>
    control.addFault({method: 'POST', path: '/post/v1/posts', status: 503});

  await openHome(demo);
  await press(demo, 'Create post');
  // Types key by key, so that suggestions appear for the unfinished name. The later calls continue
  // the same text, where `fill` would overwrite it.
  await getTextField(demo).pressSequentially('Scrims at nine @Mirel');
  await press(demo, 'Mirelle');
  await getTextField(demo).pressSequentially(':jo');
  await tap(demo, ':joy:');
  await getTextField(demo).pressSequentially(`${sandbox.url}/en/news/scrims`);
  const chooser = demo.waitForEvent('filechooser');
  await tap(demo, 'Image');
  await press(demo, 'Gallery');
  await (await chooser).setFiles('sandbox/cdn/highlight.jpg');
  await see(demo, 'Remove');

  // If the post can't be created, the form keeps its text, mentions and image.
  failNextPost();
  await press(demo, 'Post');
  await see(demo, /the post could not be created/);
  await openRoute(demo, 'CreatePost');
  await waitForTextFieldValue(demo, 'Scrims at nine @Mirelle :joy: http');
  await see(demo, 'Remove');
  await press(demo, 'Post');
  await getCard(demo, POST_TEXT).waitFor();
  const post = world.feed.getEntries(world.demoPlayer)[0]?.item;
  expect(post?.mentions).toMatchObject([{id: getPlayerId('Mirelle')}]);
  // The typed link became the embed and the chosen file the upload, in this order. Nothing was
  // entered again after the failed attempt, so both were restored with the form.
  expect(post?.references?.map(({type}) => type)).toEqual(['embed', 'image_upload']);

  await openRoute(lumen, 'User', {id: DEMO});
  await press(lumen, 'Follow');
  await see(lumen, 'Following');
  // Loads the app afresh, so that the home feed is requested now that lumen follows demo.
  await lumen.reload();
  await openHome(lumen);
  // The like is refused after a short delay, and the button has to end up without a count.
  control.addFault({path: '/engagement/v1/engagements', status: 400, delay: 300});
  await getReactionButton(lumen, 'Like').click();
  await getReactionButton(lumen, 'Like, 1').waitFor({state: 'detached'});
  // Has no status, so the repost is slowed down but succeeds. The second click of the double click
  // arrives while the first request is pending and must not count as another repost.
  control.addFault({method: 'POST', path: `/post/v1/posts/${post?.id}/repost`, delay: 500});
  await getReactionButton(lumen, 'Repost').dblclick();
  await getReactionButton(lumen, 'Repost, 1').waitFor();
  await getReactionButton(lumen, 'Like').click();
  await getReactionButton(lumen, 'Like, 1').waitFor();

  await getReactionButton(lumen, 'Comment').click();
  await lumen.getByPlaceholder('Write a comment...').waitFor();
  // Comments are created by a POST that the same fault catches, so the helper for posts serves
  // here too.
  failNextPost();
  await sendComment(lumen, 'I am in');
  await see(lumen, /the comment could not be created/);
  await waitForTextFieldValue(lumen, 'I am in');
  // Sends the text that the field kept, without typing it again.
  await press(lumen, 'Send');
  await getReactionButton(lumen, 'Comment, 1').waitFor();
  await sendComment(lumen, 'Buy cheap skins');
  await getReactionButton(lumen, 'Comment, 2').waitFor();

  // The author opens the comments from a notification and moderates them.
  await openRoute(demo, 'Notifications');
  await demo
    .getByText(/commented on your post/)
    .first()
    .click({position: {x: 120, y: 8}});
  await chooseOption(demo, getCard(demo, 'Buy cheap skins', 'comment'), 'Hide comment');
  await seeNoMore(demo, 'Buy cheap skins');
  await chooseOption(demo, getCard(demo, 'I am in', 'comment'), 'Pin comment');
  await see(demo, 'Pinned by You');
  await chooseOption(demo, getCard(demo, POST_TEXT), 'Post stats');
  await see(demo, 'Reposts');
  await press(demo, 'Close');
  await chooseOption(demo, getCard(demo, POST_TEXT), 'Pin post');
  // Looks inside the post's card, because the comment pinned above already shows the same words on
  // this page.
  await getCard(demo, POST_TEXT).getByText('Pinned by You').waitFor();

  await chooseOption(lumen, getCard(lumen, POST_TEXT), 'Report post');
  await tap(lumen, 'This post is suspicious or spam');
  // Reporting hides the post for lumen alone: demo still finds it below and deletes it.
  await seeNoMore(lumen, POST_TEXT);
  await chooseOption(lumen, getCard(lumen, /The new season begins/), 'Block ZELVAN');

  await chooseOption(demo, getCard(demo, POST_TEXT), 'Delete post');
  // The comment field disappears with the page of the deleted post.
  await demo.getByPlaceholder('Write a comment...').waitFor({state: 'detached'});
  // `toContain` compares identity, which works because `post` is the very object taken from the
  // world earlier.
  expect(world.feed.getPostsByProfile(DEMO)).not.toContain(post);
  // `chooseOption` returns after the tap, possibly before the request has reached the sandbox, so
  // the world has to be polled. The exact length afterwards also rules out a second block.
  await waitUntilTrue(() => world.blocks.getBlocks(getPlayerId('lumen')).length, 60_000);
  expect(world.blocks.getBlocks(getPlayerId('lumen'))).toHaveLength(1);
});

test('a photo is uploaded upright, smaller and without its place, and a drawing as it is', async () => {
  const page = await openAppAs();
  await openRoute(page, 'CreatePost');
  // Sends one file through the form and returns the bytes that the sandbox stored for it.
  async function upload(buffer: Buffer): Promise<Buffer> {
    const chooser = page.waitForEvent('filechooser');
    await tap(page, 'Image');
    await press(page, 'Gallery');
    const signed = page.waitForResponse(response => response.url().endsWith('/signurl'));
    // Name and type claim a JPEG for every buffer, also for the PNG below, so the app can't tell a
    // drawing from a photo by them.
    await (await chooser).setFiles({name: 'a.jpg', mimeType: 'image/jpeg', buffer});
    const {id} = await (await signed).json();
    // Clears the form for the next upload. The stored file can still be read afterwards.
    await press(page, 'Remove');
    return Buffer.from(sandbox.world.files.read(id).bytes);
  }

  // This photo was taken with a phone held upright: its left half, which is red, is the top.
  const blue = {width: 3000, height: 1500, channels: 3, background: 'blue'} as const;
  const red = {...blue, width: 1500, background: 'red'};
  const picture = sharp({create: blue}).composite([{input: {create: red}, gravity: 'west'}]);
  // Orientation 6 asks viewers to turn the picture clockwise by 90 degrees, which moves its left
  // edge to the top: 3000 × 1500 is shown as 1500 × 3000. The clone leaves `picture` free for the
  // PNG below.
  const photo = await picture
    .clone()
    .withExif({IFD3: {GPSLatitudeRef: 'N', GPSLatitude: '60/1 27/1 0/1'}})
    .withMetadata({orientation: 6})
    .jpeg()
    .toBuffer();
  // Makes sure that the photo does carry EXIF data. Otherwise its absence after the upload would
  // prove nothing.
  expect((await sharp(photo).metadata()).exif).toBeDefined();
  const uploadedPhoto = sharp(await upload(photo));
  const {width, height, format, exif} = await uploadedPhoto.metadata();
  // 1500 × 3000 shrinks to 1024 × 2048, the same proportions. `toEqual` ignores undefined
  // properties, so `exif` may be missing but must not have a value.
  expect({width, height, format, exif}).toEqual({width: 1024, height: 2048, format: 'jpeg'});
  const [top] = await uploadedPhoto
    .extract({left: 0, top: 0, width: 1, height: 1})
    .raw()
    .toBuffer();
  // The raw bytes begin with the red channel of the top left pixel. Red gives about 255 and blue
  // about 0, and the margin allows for JPEG losses.
  expect(top).toBeGreaterThan(200);

  const drawing = await picture.png().toBuffer();
  // The drawing keeps every byte, although it is wider than the photo's new longest side.
  expect(drawing.equals(await upload(drawing))).toBe(true);
});

test('a post waits until its photo is ready, unless the chosen file contains no picture', async () => {
  const {world} = sandbox;
  const page = await openAppAs('lumen');
  await openRoute(page, 'CreatePost');
  await getTextField(page).fill('My new setup');
  // Decoding a large photo can take this long on a slow device.
  await page.evaluate(() => {
    // Keeps the original function, because the replacement would call itself endlessly if it
    // looked it up on `window`.
    const {createImageBitmap} = window;
    window.createImageBitmap = async (file: ImageBitmapSource) => {
      await new Promise(resolve => setTimeout(resolve, 2000));
      return createImageBitmap(file);
    };
  });
  const postButton = page.getByRole('button', {name: 'Post', exact: true});
  async function choose(file: string) {
    const chooser = page.waitForEvent('filechooser');
    await tap(page, 'Image');
    await press(page, 'Gallery');
    await (await chooser).setFiles(file);
  }
  await choose('package.json');
  // A trial click waits until the button can be clicked but doesn't click it. This proves that a
  // file without a picture doesn't hold up the post, and nothing is published yet.
  await postButton.click({trial: true});
  await choose('sandbox/cdn/highlight.jpg');
  // The click waits until the button is enabled, which should take as long as the slowed decoding.
  await postButton.click();
  await getCard(page, 'My new setup').waitFor();
  const post = world.feed.getPostsByProfile(getPlayerId('lumen')).at(-1);
  // One reference shows that the post did not leave before its photo and that the first file was
  // dropped.
  expect(post?.references?.map(({type}) => type)).toEqual(['image_upload']);
});

test('permissions and comments are requested again after a failure', async () => {
  const {world, control} = sandbox;
  world.feed.replyDelay = undefined;
  const {id} = POSTS.clutch;
  // Both faults must exist before the app opens, since it may ask for the permissions right at the
  // start.
  control.addFault({path: '/post/v2/profiles', status: 400});
  control.addFault({method: 'GET', path: `/post/v1/posts/${id}/comments`, status: 400});
  const page = await openAppAs('Jun');
  await openHome(page);
  await page.getByRole('button', {name: 'Create post'}).waitFor();

  await openRoute(page, 'Post', {id, feedId: `${DEMO}_user`});
  await see(page, /went wrong/);
  await sendComment(page, 'What a round');
  // This is not the text that was just sent, so seeing it shows that the missing content was
  // loaded after the failure.
  await see(page, 'Clip of the month.');

  // The post disappears only after the author was blocked successfully.
  page.on('dialog', dialog => dialog.accept());
  const post = getCard(page, /One against four/);
  // The fault precedes the choice, because the dialog is accepted at once and the request follows.
  // Afterwards the card must still be there, so callers can choose the option again.
  const blockWithError = async (card: typeof post, option: string) => {
    control.addFault({method: 'POST', path: '/blocks/v1/users', status: 400});
    await chooseOption(page, card, option);
    await see(page, 'Something went wrong.');
  };
  await blockWithError(post, 'Block demo');
  await see(page, 'Clip of the month.');
  // The same option without a fault: now the block succeeds and the content goes away.
  await chooseOption(page, post, 'Block demo');
  await seeNoMore(page, 'Clip of the month.');

  await openHome(page);
  await blockWithError(getCard(page, /The new season begins/), 'Block ZELVAN');
});

test('a link to another post keeps the unsent comment, and a deleted post closes automatically', async () => {
  const {feed} = sandbox.world;
  const page = await openAppAs();
  await openRoute(page, 'Post', {id: POSTS.clutch.id, feedId: `${DEMO}_user`});
  await see(page, 'Sound on for the last one.');
  await getTextField(page).fill('It was all');
  // The cast assumes that the organizer has at least one post. Its author is reused to publish the
  // news.
  const [{author}] = feed.getPostsByProfile(ORGANIZERS.zelvan.id) as [FeedItem];
  const news = feed.publish({author, body: 'The servers are back'});
  // Delivers the link as an event to the running app. Loading the address instead would restart
  // the app and discard the unsent comment.
  const openLink = () =>
    dispatchWindowEvent(
      page,
      'incominglink',
      `${SANDBOX}/en/organizer/${author.id}/zelvan/post/${news.id}`,
    );
  await openLink();
  await see(page, 'The servers are back');

  feed.remove(news);
  // The same link now leads to a post that no longer exists. Its page has to close and uncover the
  // earlier post, with the comment still in the field.
  await openLink();
  await see(page, 'Sound on for the last one.');
  await waitForTextFieldValue(page, 'It was all');
});

test('a post that is viewed twice and pressed once is tracked as one view and one press', async () => {
  const page = await openAppAs('Oona', {clockAheadMs: 0, isAtNoon: true});
  const sessionId = await page.evaluate(
    () => JSON.parse(localStorage.trackingSession).id as string,
  );
  // Keeps the events of this page's session, so records from other sessions don't affect the
  // counts. The ids stay in recorded order.
  const getTrackedPostIds = (type: string) =>
    getSandboxRecords<TrackedEvent>('tracked-events')
      .filter(event => event.tracking_session_id === sessionId && event.type.endsWith(type))
      .map(({message}) => message.post_id);
  const runClockUntil = async (isReached: () => boolean) => {
    // Advances the page's clock one second at a time, because the events depend on time that
    // passes in the page.
    while (!isReached()) await page.clock.runFor(1000);
  };
  const like = page.getByRole('button', {name: 'Like'}).first();

  await openHome(page);
  await like.waitFor();
  // Don't use `hover`, because it scrolls the list if something still covers the button.
  await page.mouse.move(195, 450);
  await runClockUntil(() => getTrackedPostIds('PostViewed').length > 0);
  // Remembers the count before scrolling, so the next wait ends when a further post has been
  // viewed.
  const seenFirst = getTrackedPostIds('PostViewed').length;
  await page.mouse.wheel(0, 500);
  await runClockUntil(() => getTrackedPostIds('PostViewed').length > seenFirst);
  // Brings the first post back into view. The two seconds that follow give a repeated view the
  // time to be recorded.
  await page.mouse.wheel(0, -500);
  await page.clock.runFor(2000);
  await like.click();
  await runClockUntil(() => getTrackedPostIds('PostClicked').length > 0);
  // Removing duplicates must change nothing: views of a, b and a again would become a, b and fail.
  expect(getTrackedPostIds('PostViewed')).toEqual([...new Set(getTrackedPostIds('PostViewed'))]);
  // Exactly one press is expected, on the post that was viewed first. A second press event would
  // make the list too long.
  expect(getTrackedPostIds('PostClicked')).toEqual(getTrackedPostIds('PostViewed').slice(0, 1));
});
