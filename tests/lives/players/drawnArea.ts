import type {ScreenParams} from '#/navigation/routes/params';
import {Refusal} from '#sandbox/http';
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
  steps?: Record<string, Step<Drawn>>;
}

/** Times say something else a minute later. */
const withoutTimes = (text: string) =>
  text
    .replace(/\d+:\d\d(:\d\d)?/g, '#')
    .replace(/(less than |about |almost |over )?(a|an|\d+) (second|minute|hour|day)s?/g, '#');

/** What the platform's rules don't allow at the moment is a step that isn't taken. */
function unlessRefused<T>(act: () => T): T | undefined {
  try {
    return act();
  } catch (error) {
    if (error instanceof Refusal) return undefined;
    throw error;
  }
}

/** An area whose screens decide what is read: the whole app is drawn, and its texts are compared. */
export function drawnArea({pages, presses, others, steps}: Doings): Area<Drawn> {
  const visits = allVisits().filter(([name]) => pages.includes(name));
  const opens: Step<Drawn> = async (phone, {chance, network}) => {
    const [name, visit] = chance.pick(visits);
    const ready = unlessRefused(() => ({params: visit.params?.({url: '', ...network.platform})}));
    if (!ready) return undefined;
    const {params} = ready;
    const isAlone = chance.happens(0.3);
    if (!(await phone.does(app => app.open({name, params}, isAlone)))) return undefined;
    return `opens ${name} ${JSON.stringify(params) ?? ''}${isAlone ? ' and nothing else' : ''}`;
  };
  const pressing: Step<Drawn> = async (phone, {chance}) => {
    const there = await phone.does(app => app.among(presses));
    if (!there.length) return undefined;
    const words = chance.pick(there);
    await phone.does(app => app.press(words));
    return `presses "${words}"`;
  };
  return {
    phones: ['demo'],
    steps: {
      opens,
      opensMore: opens,
      presses: pressing,
      pressesMore: pressing,
      goesBack: async phone => ((await phone.does(app => app.goBack())) ? 'goes back' : undefined),
      othersAct(phone, {chance, network: {platform}}) {
        const button = chance.pick(
          platform.control.buttons.filter(({path}) => others.some(start => path.startsWith(start))),
        );
        return unlessRefused(
          () => `"${button.label}": ${button.press(platform.world.player(phone.playerId))}`,
        );
      },
      ...steps,
    },
    opened: phone => phone.app.pages(),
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
