/*
 * Measures the home feed and the post editor in a real browser: long tasks while scrolling,
 * renders of a post's parts, and the time to insert a letter. Each measurement opens its own page
 * through `runInBrowser` and returns text for the result. Test posts are published before the app
 * opens, so that their arrival isn't part of the measurement.
 */
import type {Page} from 'playwright-core';
import {toUserRef} from '#sandbox/world/feed/item';
import {getPlayerId} from '#sandbox/world/story';
import {openRoute, see} from '../../e2e/pageActions';
import {countRenders, measureLongTasks, runInBrowser, scrollUntilVisible} from '../browser';
import {type Figures, formatFrameShare, waitUntilIdle} from '../measure';

export const figures: Figures = {
  'Long tasks while scrolling through 1,000 posts': measureFeedScroll,
  'Renders after a like, and while scrolling without new posts': countCardRenders,
  'Typing a letter into a post of 5,000 letters': measureTyping,
};

const VIEWS = ['PostCard', 'PostBody', 'LikeButton'];
/**
 * The words after the number keep matches apart: "Round 1 was ours" isn't part of "Round 10 was
 * ours".
 */
const getPostText = (page: Page, number: number) => page.getByText(`Round ${number} was ours`);

function measureFeedScroll(): Promise<string> {
  return runInBrowser(async ({openAppAs, sandbox: {world}}) => {
    // Counts down, so that round 1 is published last. The scroll below starts at round 1 and ends
    // at round 1000.
    for (let number = 1000; number > 0; number--) {
      // Only numbers divisible by 5 use their picture, which makes 200 posts with one. For these,
      // `number % 15` is 0, 5 or 10, so they share three photo keys.
      const picture = {
        type: 'image_upload',
        url: world.pictures.getPhotoUrl(`${number % 15}`),
      } as const;
      world.feed.publish({
        author: toUserRef(getPlayerId('Jun')),
        body: `Round ${number} was ours :joy:`,
        references: number % 5 ? [] : [picture],
      });
    }
    const page = await openAppAs();
    await openRoute(page, 'Home');
    await getPostText(page, 1).waitFor();
    return measureLongTasks(page, () =>
      scrollUntilVisible(getPostText(page, 1).first(), getPostText(page, 1000)),
    );
  });
}

function countCardRenders(): Promise<string> {
  return runInBrowser(async ({openAppAs}) => {
    const page = await openAppAs();
    await openRoute(page, 'Home');
    const like = page.getByRole('button', {name: 'Like'}).first();
    // Hover before counting, so that renders caused by the pointer's arrival aren't attributed to
    // the like.
    await like.hover();
    await page.waitForTimeout(2000);
    const liked = await countRenders(page, VIEWS, () => like.click());
    const scrolled = await countRenders(page, VIEWS, async () => {
      await page.mouse.wheel(0, 40);
      await page.waitForTimeout(1500);
    });
    return `like: ${liked}; scroll: ${scrolled}`;
  });
}

function measureTyping(): Promise<string> {
  return runInBrowser(async ({openAppAs}) => {
    const page = await openAppAs();
    await openRoute(page, 'CreatePost');
    await see(page, 'Image');
    await page.getByRole('textbox').fill('good game '.repeat(500));
    await waitUntilIdle();
    const median = await page.evaluate(async () => {
      const times: number[] = [];
      for (let i = 0; i < 51; i++) {
        // Start each insertion in a new frame, so that the browser can draw the previous letter
        // outside the timed part. Only the synchronous work of `insertText` is timed.
        await new Promise(requestAnimationFrame);
        const start = performance.now();
        document.execCommand('insertText', false, 'a');
        times.push(performance.now() - start);
      }
      // Of 51 sorted times, index 25 is the median, with 25 times on each side.
      return times.sort((a, b) => a - b)[25] as number;
    });
    return formatFrameShare(median);
  });
}
