import type {ScreenParams} from '#/navigation/routes/params';
import {allVisits} from '../../visit';
import type {Drawn, Page} from '../drawn';
import type {Area, Step} from '../evening';

interface Doings {
  /** Which pages the player opens: with what, `tests/visits` knows. */
  pages: (keyof ScreenParams)[];
  /** What the player presses where it stands on the screen. */
  presses: string[];
  /** The beginnings of the sandbox's buttons by which others act. */
  others: string[];
  /** Pages that stay as they are until the player pulls them down. */
  still?: (keyof ScreenParams)[];
  steps?: Record<string, Step<Drawn>>;
}

/** Times say something else a minute later. */
const withoutTimes = (text: string) =>
  text
    .replace(/\d+:\d\d(:\d\d)?|\d+[DHMS]\b/g, '#')
    .replace(/(less than |about |almost |over )?(a|an|\d+) (second|minute|hour|day)s?/g, '#');

/** An area whose screens decide what is read: the whole app is drawn, and its texts are compared. */
export function drawnArea({pages, presses, others, still = [], steps}: Doings): Area<Drawn> {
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
  return {
    phones: ['demo'],
    length: 40,
    steps: {
      signsIn: async phone =>
        phone.isRejected ? phone.signIn().then(() => 'signs in') : undefined,
      opens,
      opensMore: opens,
      presses: pressing,
      pressesMore: pressing,
      goesBack: async phone => ((await phone.does(app => app.goBack())) ? 'goes back' : undefined),
      othersAct(phone, {chance, network: {platform}}) {
        const button = chance.pick(
          platform.control.buttons.filter(({path}) => others.some(start => path.startsWith(start))),
        );
        return `"${button.label}": ${button.press(platform.world.player(phone.playerId))}`;
      },
      ...steps,
    },
    opened: phone => phone.app.pages().filter(({name}) => !still.includes(name as never)),
    async read(phone, opened, evening) {
      const seen: Record<string, Record<string, number>> = {};
      for (const page of opened as Page[]) {
        await phone.does(app => app.isInFront(page) || app.open(page, true));
        await evening.pass(20_000);
        const texts = (await phone.does(app => app.texts())).map(withoutTimes);
        evening.tell(phone.name, `shows ${page.name}: ${texts.join(' | ')}`);
        const lines: Record<string, number> = {};
        for (const text of texts) lines[text] = (lines[text] ?? 0) + 1;
        seen[`${page.name} ${JSON.stringify(page.params) ?? ''}`] = lines;
        await phone.does(app => app.goBack());
      }
      return seen;
    },
  };
}
