import type {Page} from 'playwright-core';
import {openRoute, press, see} from '../../e2e/player';
import type {Stage} from '../../e2e/stage';
import {roomIds} from '../../sandbox/world/chatRooms';
import {HUBS, playerId, TEAMS} from '../../sandbox/world/story';
import {countDraws, inBrowser, longTasks} from '../browser';
import type {Figures} from '../measure';

export const figures: Figures = {
  'A room of 2,000 members and 2,000 messages': () => inBrowser(measureRoom),
};

const ROOM = {id: roomIds.hub(HUBS.openLeague.id), isRoom: true};
const AUTHORS = [playerId('Harrow'), playerId('Saffi'), playerId('Wren')];

async function measureRoom({openAs, sandbox}: Stage): Promise<string> {
  const {chats} = sandbox.world;
  chats.scripts.isOn = false;
  const say = (n: number) =>
    chats.post(AUTHORS[Math.floor(n / 2) % 3] as string, ROOM, {
      body: `Line ${n}${' and some more words'.repeat(n % 5)}`,
    });
  for (let n = 0; n < 2000; n++) say(n);

  const page = await openAs();
  await openRoute(page, 'Messages', {channelId: ROOM.id, channelType: 'HUB'});
  await see(page, /^Line 1999/);
  await page.getByRole('textbox').last().fill('g');
  const rows = (happen: () => unknown) => countDraws(page, ['MessageRow'], happen);
  const team = {id: roomIds.team(TEAMS.fiveAlive.id), isRoom: true};

  const lines = {
    'a key in the composer': await rows(() => page.keyboard.type('g')),
    'a message in another room': await rows(() => chats.post(playerId('Jun'), team, {body: 'gg'})),
    'a new message': await rows(async () => {
      say(2000);
      await see(page, 'Line 2000');
    }),
    ...(await scrollToTheFirst(page)),
    'the member list': await countDraws(page, ['ChatMemberRow', 'MessageRow'], async () => {
      await press(page, 'Member list');
      await see(page, /^Online/);
    }),
  };
  return Object.entries(lines)
    .map(([what, figure]) => `\n    ${what}: ${figure}`)
    .join('');
}

/** Scrolls up by a stride in every frame, as a hard fling does. A row that moves by anything else has jumped. */
async function scrollToTheFirst(page: Page) {
  let jumps: number[] = [];
  const tasks = await longTasks(page, async () => {
    jumps = await page.evaluate(`(async () => {
      const STRIDE = 80;
      const rows = () => [...document.querySelectorAll('[data-testid=message]')];
      let list = rows()[0];
      while (getComputedStyle(list).overflowY !== 'auto') list = list.parentElement;
      const topOf = row => row.getBoundingClientRect().top;
      const nameOf = row => /Line \\d+/.exec(row.textContent)?.[0];
      const find = name => rows().find(row => nameOf(row) === name);
      const jumps = [];
      while (!find('Line 0')) {
        const watched = rows().find(row => topOf(row) > 200 && topOf(row) < 500);
        const [name, top, before] = [watched && nameOf(watched), watched && topOf(watched), list.scrollTop];
        list.scrollTop -= STRIDE;
        const expected = top + before - list.scrollTop;
        await new Promise(resolve => requestAnimationFrame(() => setTimeout(resolve)));
        const off = name && find(name) ? Math.abs(topOf(find(name)) - expected) : innerHeight;
        if (off > 2) jumps.push(Math.round(off));
      }
      return jumps;
    })()`);
  });
  return {
    'long tasks on the way up through 100 pages': tasks,
    'jumps on that way': `${jumps.length}  (the farthest ${Math.max(0, ...jumps)} px)`,
  };
}
