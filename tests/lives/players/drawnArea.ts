import type {ScreenParams} from '#/navigation/routes/params';
import {allVisits} from '../../visit';
import {clock} from '../clock';
import type {Drawn, Page} from '../drawn';
import type {Area, Evening, Step} from '../evening';
import {CALM} from '../network';
import type {Phone} from '../phone';

interface Doings {
  /** Which pages the player opens: with what, `tests/visits` knows. */
  pages: (keyof ScreenParams)[];
  /** Those to which the presses and steps lead besides. */
  leadsTo?: (keyof ScreenParams)[];
  /** What the player presses where it stands on the screen. */
  presses: string[];
  /** What the player presses one after another, as long as it comes up. */
  roads?: string[][];
  /** The beginnings of the sandbox's buttons by which others act. What comes twice happens more often. */
  others: string[];
  /** Pages that change while the player looks at something else, each with the beginning of such buttons. */
  lists?: {[Name in keyof ScreenParams]?: string};
  /**
   * Pages that stay as they are until the player comes back to them and pulls them down. What was pulled
   * last is compared as it stands.
   */
  still?: (keyof ScreenParams)[];
  steps?: Record<string, Step<Drawn>>;
  lastly?: Area<Drawn>['lastly'];
  judge?: Area<Drawn>['judge'];
  isRight?: Area<Drawn>['isRight'];
}

/** An area that tells which pages players see there. */
export interface DrawnArea extends Area<Drawn> {
  shows: (keyof ScreenParams)[];
}

/** Times say something else a minute later, and whoever looks at a post adds to its views. */
const withoutTimes = (text: string) =>
  text
    .replace(/^[\d,]+ views?$/, '# views')
    .replace(/^.* GMT[+-]\d+$/, '#')
    .replace(/\d+:\d\d(:\d\d)?|\d+[dhms]\b/gi, '#')
    .replace(/(less than |about |almost |over )?(a|an|\d+) (second|minute|hour|day)s?/g, '#');

/** By the link of the mail. Asking for one takes a captcha, which is not drawn here. */
export const verifiesAddress: Step<Drawn> = async (phone, {network}) => {
  if (network.platform.world.player(phone.playerId).email_verified) return undefined;
  const page = {name: 'VerifyEmail', params: {verifyCode: '123456'}};
  return (await phone.does(app => app.open(page))) ? 'verifies the address' : undefined;
};

/** What could not be read for long may say so, until the player comes back to it. */
async function awayAndBack(phones: Phone<Drawn>[], evening: Evening<Drawn>): Promise<void> {
  for (const phone of phones) await phone.sleep();
  await evening.pass(60_000);
  for (const phone of phones) await phone.wake();
  await evening.pass(10_000);
}

/** An area whose screens decide what is read: the whole app is drawn, and its texts are compared. */
export function drawnArea({
  pages,
  leadsTo = [],
  presses,
  roads = [],
  others,
  lists = {},
  still = [],
  steps,
  lastly,
  judge,
  isRight,
}: Doings): DrawnArea {
  const visits = allVisits().filter(([name]) => pages.includes(name));
  const opens: Step<Drawn> = async (phone, {chance, network}) => {
    const [name, visit] = chance.pick(visits);
    const params = visit.params?.({url: '', ...network.platform});
    const isAlone = chance.happens(0.3);
    if (!(await phone.does(app => app.open({name, params}, isAlone)))) return undefined;
    return `opens ${name} ${JSON.stringify(params) ?? ''}${isAlone ? ' and nothing else' : ''}`;
  };
  const pressing: Step<Drawn> = async (phone, {chance}) => {
    const there = await phone.does(app => app.among(presses));
    if (!there.length) return undefined;
    const words = chance.pick(there);
    return (await phone.does(app => app.press(words))) ? `presses "${words}"` : undefined;
  };
  const walking: Step<Drawn> = async (phone, evening) => {
    const pressed: string[] = [];
    for (let ways = roads; ways.length; ) {
      const next = ways.flatMap(way => way[pressed.length] ?? []);
      let there: string[] = [];
      for (let looks = pressed.length ? 5 : 1; looks > 0 && !there.length; looks--) {
        if (pressed.length) await evening.pass(1500);
        there = phone.life.isAsleep ? [] : await phone.does(app => app.among(next));
      }
      const words = there.length ? evening.chance.pick(there) : '';
      if (!words || !(await phone.does(app => app.press(words)))) break;
      ways = ways.filter(way => way[pressed.length] === words);
      pressed.push(words);
    }
    return pressed.length ? `has pressed "${pressed.join('", "')}"` : undefined;
  };
  const act = (
    start: string,
    phone: Phone<Drawn>,
    {chance, network: {platform}}: Evening<Drawn>,
  ) => {
    const button = chance.pick(platform.control.buttons.filter(({path}) => path.startsWith(start)));
    return `"${button.label}": ${button.press(platform.world.player(phone.playerId))}`;
  };
  /** On a slow line the player is back at a page before it has come, and meanwhile it has changed. */
  const glancing: Step<Drawn> = async (phone, evening) => {
    const {chance, network} = evening;
    const open = async ([name, visit]: (typeof visits)[number]) => {
      const page = {name, params: visit.params?.({url: '', ...network.platform})};
      const isOpen = await phone.does(app => app.open(page));
      await evening.pass(200);
      return isOpen;
    };
    const list = chance.pick(visits.filter(([name]) => lists[name]));
    network.weather = {faults: ['a late answer'], rate: 1};
    const isOpen = await open(list);
    network.weather = CALM;
    if (!isOpen || !(await open(chance.pick(visits)))) return undefined;
    const change = act(lists[list[0]] ?? '', phone, evening);
    await phone.does(app => app.goBack());
    return `is back at ${list[0]} before it has come. ${change}`;
  };
  return {
    shows: [...pages, ...leadsTo],
    phones: ['demo'],
    length: 40,
    lastly,
    judge,
    isRight,
    steps: {
      signsIn: async phone =>
        phone.isRejected ? phone.signIn().then(() => 'signs in') : undefined,
      opens,
      opensMore: opens,
      presses: pressing,
      pressesMore: pressing,
      ...(roads.length && {walks: walking, walksMore: walking}),
      goesBack: async phone => ((await phone.does(app => app.goBack())) ? 'goes back' : undefined),
      othersAct: (phone, evening) => act(evening.chance.pick(others), phone, evening),
      ...(Object.keys(lists).length && {glances: glancing}),
      ...steps,
    },
    opened: phone => phone.app.pages(),
    async read(phones, opened, evening) {
      const seen = phones.map(phone => ({phone, pages: {} as Record<string, object>}));
      const all = async (act: (app: Drawn) => unknown) => {
        for (const phone of phones) await phone.does(act);
      };
      for (const page of opened as Page[]) {
        const isStill = still.includes(page.name as never);
        const isAsLeft = (app: Drawn) => app.isInFront(page) && (!isStill || app.isPulled());
        await all(app => isAsLeft(app) || app.open(page, true));
        await evening.pass(20_000);
        if (isStill) {
          await all(app => app.isPulled() || app.pull());
          await evening.pass(10_000);
        }
        // Some close by themselves, as where there is nothing left to choose. What has been deleted does
        // so on a phone that still had it, and isn't found on the other.
        const isClosed = ({app}: Phone<Drawn>) => !app.isInFront(page);
        const isGone = (phone: Phone<Drawn>) =>
          isClosed(phone) || phone.app.texts().includes('No results found');
        if (phones.some(isClosed) && phones.every(isGone)) continue;
        const tabs = [...new Set(phones.flatMap(({app}) => app.tabs()))].sort();
        for (const tab of [undefined, ...tabs]) {
          if (tab) {
            await all(app => app.choose(tab));
            await evening.pass(3000);
          }
          // What isn't pushed, as a table in mid-round, is compared once both have just opened it.
          if (!tab && new Set(phones.map(({app}) => app.tabs()[0])).size > 1) continue;
          if (phones.some(({app}) => app.texts().includes('Retry'))) {
            await awayAndBack(phones, evening);
          }
          // One may just be reading everything anew, as each half hour.
          const isReading = () => (evening.network.calls.at(-1)?.at ?? 0) > clock.now() - 500;
          for (let looks = 5; looks > 0 && isReading(); looks--) await evening.pass(500);
          for (const {phone, pages} of seen) {
            const texts = phone.app.texts().map(withoutTimes);
            const shown = phone.app.tabs()[0] ?? '';
            evening.tell(phone.name, `shows ${page.name} ${shown}: ${texts.join(' | ')}`);
            const lines: Record<string, number> = {};
            for (const text of texts) lines[text] = (lines[text] ?? 0) + 1;
            pages[`${page.name} ${shown} ${JSON.stringify(page.params) ?? ''}`] ??= lines;
          }
        }
        await all(app => app.goBack());
      }
      return seen.map(({pages}) => pages);
    },
  };
}
