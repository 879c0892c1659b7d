/*
 * Fills a sandbox chat room with 2,000 messages, opens it in the browser and reports what common
 * actions cost there. Renders are counted for typing, received messages and the member list, while
 * scrolling is checked for long tasks and jumping rows. All steps share one page, so each starts
 * from the state that the previous one left behind.
 */
import type {Page} from 'playwright-core';
import {openRoute, press, see} from '../../e2e/pageActions';
import type {TestEnvironment} from '../../e2e/testEnvironment';
import {roomIds} from '../../sandbox/world/chatRooms';
import {getPlayerId, HUBS, TEAMS} from '../../sandbox/world/story';
import {countRenders, measureLongTasks, runInBrowser} from '../browser';
import type {Figures} from '../measure';

export const figures: Figures = {
  'A chat room with 2,000 members and 2,000 messages': () => runInBrowser(measureRoom),
};

const ROOM = {id: roomIds.hub(HUBS.openLeague.id), isRoom: true};
const AUTHORS = [getPlayerId('Harrow'), getPlayerId('Saffi'), getPlayerId('Wren')];

async function measureRoom({openAppAs, sandbox}: TestEnvironment): Promise<string> {
  const {chats} = sandbox.world;
  chats.scriptedPlayers.isEnabled = false;
  // Authors change after every second line: 0 and 1 are Harrow's, 2 and 3 Saffi's, 4 and 5 Wren's.
  // The text has zero to four extra phrases, so rows differ in length.
  const postLine = (n: number) =>
    chats.sendMessage(AUTHORS[Math.floor(n / 2) % 3] as string, ROOM, {
      body: `Line ${n}${' and some more words'.repeat(n % 5)}`,
    });
  for (let n = 0; n < 2000; n++) postLine(n);

  const page = await openAppAs();
  await openRoute(page, 'Messages', {channelId: ROOM.id, channelType: 'HUB'});
  // 1999 % 5 is 4, so more words follow the number and the pattern matches only the beginning.
  await see(page, /^Line 1999/);
  // Focuses the field for the key press below, and keeps the change from an empty to a filled
  // field out of the count.
  await page.getByRole('textbox').last().fill('g');
  const countRowRenders = (action: () => unknown) => countRenders(page, ['MessageRow'], action);
  const team = {id: roomIds.team(TEAMS.fiveAlive.id), isRoom: true};

  // The awaits run in the written order. The new message must arrive before the list is scrolled
  // away from its end.
  const lines = {
    'typing a letter': await countRowRenders(() => page.keyboard.type('g')),
    'receiving a message in another room': await countRowRenders(() =>
      chats.sendMessage(getPlayerId('Jun'), team, {body: 'gg'}),
    ),
    'receiving a message in this room': await countRowRenders(async () => {
      postLine(2000);
      await see(page, 'Line 2000');
    }),
    ...(await scrollToFirstMessage(page)),
    'opening the member list': await countRenders(
      page,
      ['ChatMemberRow', 'MessageRow'],
      async () => {
        await press(page, 'Member list');
        await see(page, /^Online/);
      },
    ),
  };
  return Object.entries(lines)
    .map(([what, figure]) => `\n    ${what}: ${figure}`)
    .join('');
}

/**
 * Scrolls up by the same distance in every frame, like a hard fling. A row that moves by any other
 * distance has jumped.
 */
async function scrollToFirstMessage(page: Page) {
  // Filled inside the action, because `measureLongTasks` returns only its own text.
  let jumps: number[] = [];
  const tasks = await measureLongTasks(page, async () => {
    // Follows one row, 200 to 500 px from the top, through each step. If it is at 300 and
    // `scrollTop` falls from 1000 to 920, it should be at 380; at 383, a jump of 3 is noted. Using
    // the real change of `scrollTop` keeps this right where the list can't scroll the full step. A
    // row that can't be found again counts as a jump of the window's height.
    jumps = await page.evaluate(`(async () => {
      const SCROLL_STEP = 80;
      const getRows = () => [...document.querySelectorAll('[data-testid=message]')];
      const getTop = row => row.getBoundingClientRect().top;
      const getLabel = row => /Line \\d+/.exec(row.textContent)?.[0];
      const findRow = label => getRows().find(row => getLabel(row) === label);
      let list = getRows()[0];
      while (getComputedStyle(list).overflowY !== 'auto') list = list.parentElement;
      const jumps = [];
      while (!findRow('Line 0')) {
        const row = getRows().find(row => getTop(row) > 200 && getTop(row) < 500);
        const label = row && getLabel(row);
        const previousTop = row && getTop(row);
        const previousScrollTop = list.scrollTop;
        list.scrollTop -= SCROLL_STEP;
        const expectedTop = previousTop + previousScrollTop - list.scrollTop;
        await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)));
        const sameRow = label && findRow(label);
        const distance = sameRow ? Math.abs(getTop(sameRow) - expectedTop) : innerHeight;
        if (distance > 2) jumps.push(Math.round(distance));
      }
      return jumps;
    })()`);
  });
  return {
    'long tasks while scrolling up through 100 pages': tasks,
    'rows that jumped while scrolling': `${jumps.length}  (at most ${Math.max(0, ...jumps)} px)`,
  };
}
