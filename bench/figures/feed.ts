import type {Page} from 'playwright-core';
import {user} from '#sandbox/world/feed/item';
import {playerId} from '#sandbox/world/story';
import {openRoute, see} from '../../e2e/player';
import {countDraws, inBrowser, longTasks, scroll} from '../browser';
import {type Figures, ofAFrame, settle} from '../measure';

export const figures: Figures = {
  'Long tasks while 1,000 posts scroll by': scrollFeed,
  'Draws for a like, and for a scroll that brings no new card': drawCards,
  'A letter typed into a post of 5,000': typeIntoLongPost,
};

const VIEWS = ['PostCard', 'Body', 'LikeButton'];
const text = (page: Page, number: number) => page.getByText(`Round ${number} was ours`);

function scrollFeed(): Promise<string> {
  return inBrowser(async ({openAs, sandbox: {world}}) => {
    for (let number = 1000; number > 0; number--) {
      const picture = {type: 'image_upload', url: world.pictures.photo(`${number % 15}`)} as const;
      world.feed.write({
        author: user(playerId('Jun')),
        body: `Round ${number} was ours :joy:`,
        references: number % 5 ? [] : [picture],
      });
    }
    const page = await openAs();
    await openRoute(page, 'Home');
    await text(page, 1).waitFor();
    return longTasks(page, () => scroll(text(page, 1).first(), text(page, 1000)));
  });
}

function drawCards(): Promise<string> {
  return inBrowser(async ({openAs}) => {
    const page = await openAs();
    await openRoute(page, 'Home');
    const like = page.getByRole('button', {name: 'Like'}).first();
    await like.hover();
    await page.waitForTimeout(2000);
    const liked = await countDraws(page, VIEWS, () => like.click());
    const scrolled = await countDraws(page, VIEWS, async () => {
      await page.mouse.wheel(0, 40);
      await page.waitForTimeout(1500);
    });
    return `like: ${liked}; scroll: ${scrolled}`;
  });
}

function typeIntoLongPost(): Promise<string> {
  return inBrowser(async ({openAs}) => {
    const page = await openAs();
    await openRoute(page, 'CreatePost');
    await see(page, 'Image');
    await page.getByRole('textbox').fill('good game '.repeat(500));
    await settle();
    const median = await page.evaluate(async () => {
      const times: number[] = [];
      for (let i = 0; i < 51; i++) {
        await new Promise(requestAnimationFrame);
        const start = performance.now();
        document.execCommand('insertText', false, 'a');
        times.push(performance.now() - start);
      }
      return times.sort((a, b) => a - b)[25] as number;
    });
    return ofAFrame(median);
  });
}
