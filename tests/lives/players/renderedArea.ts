import type {ScreenParams} from '#/navigation/routes/params';
import {getAllVisits} from '../../visit';
import {clock} from '../clock';
import {NO_FAULTS} from '../network';
import type {SimulatedPhone} from '../phone';
import type {Page, RenderedApp} from '../renderedApp';
import type {Simulation, SimulationArea, SimulationStep} from '../simulation';

interface AreaOptions {
  /** The pages that the player opens. `tests/visits` contains the params. */
  pages: (keyof ScreenParams)[];
  /** Other pages to which buttons and steps can lead. */
  reachablePages?: (keyof ScreenParams)[];
  /** Buttons that the player presses if they are visible. */
  buttons: string[];
  /** Buttons that the player presses one after another, until the next button isn't visible. */
  buttonSequences?: string[][];
  /**
   * The beginnings of paths of sandbox buttons that make other players do something. A repeated
   * entry is chosen more often.
   */
  otherPlayersButtons: string[];
  /**
   * Pages that change while the player is on another page, each with the beginning of the path of
   * the sandbox buttons that change the page.
   */
  changingPages?: {[Name in keyof ScreenParams]?: string};
  /**
   * Pages that don't update by themselves. They are opened again and refreshed before the
   * comparison, unless the player has just pulled to refresh.
   */
  staticPages?: (keyof ScreenParams)[];
  steps?: Record<string, SimulationStep<RenderedApp>>;
  runFinalSteps?: SimulationArea<RenderedApp>['runFinalSteps'];
  findFaults?: SimulationArea<RenderedApp>['findFaults'];
  isAcceptable?: SimulationArea<RenderedApp>['isAcceptable'];
}

/** An area that lists all pages that its players can see. */
export interface RenderedArea extends SimulationArea<RenderedApp> {
  visiblePages: (keyof ScreenParams)[];
}

/** Removes relative times and numbers of views, because they change between two readings. */
const removeTimes = (text: string) =>
  text
    .replace(/^[\d,]+ views?$/, '# views')
    .replace(/^.* GMT[+-]\d+$/, '#')
    .replace(/\d+:\d\d(:\d\d)?|\d+[dhms]\b/gi, '#')
    .replace(/(less than |about |almost |over )?(a|an|\d+) (second|minute|hour|day)s?/g, '#');

/**
 * Verifies the email address with the code from an email. Requesting a new email isn't possible
 * here, because the captcha isn't rendered.
 */
export const verifyEmailAddress: SimulationStep<RenderedApp> = async (phone, {network}) => {
  if (network.platform.world.getPlayer(phone.playerId).email_verified) return undefined;
  const page = {name: 'VerifyEmail', params: {verifyCode: '123456'}};
  return (await phone.run(app => app.openPage(page))) ? 'verifies the email address' : undefined;
};

/** Sends the app to the background and back, because pages then retry what they couldn't load. */
async function sendToBackgroundAndBack(
  phones: SimulatedPhone<RenderedApp>[],
  simulation: Simulation<RenderedApp>,
): Promise<void> {
  for (const phone of phones) await phone.sleep();
  await simulation.advanceTime(60_000);
  for (const phone of phones) await phone.wake();
  await simulation.advanceTime(10_000);
}

/** Waits until the phones have sent no requests for half a second, because they may be loading. */
async function waitForRequests(simulation: Simulation<RenderedApp>): Promise<void> {
  const isLoading = () => (simulation.network.requests.at(-1)?.at ?? 0) > clock.now() - 500;
  for (let attempts = 5; attempts > 0 && isLoading(); attempts--) await simulation.advanceTime(500);
}

/**
 * Some pages close by themselves, for example if there is nothing left to choose. The page of a
 * deleted record closes on the old phone, while the new phone shows that nothing was found.
 */
function hasClosedItself(phones: SimulatedPhone<RenderedApp>[], page: Page): boolean {
  const isClosed = ({app}: SimulatedPhone<RenderedApp>) => !app.isInFront(page);
  return (
    phones.some(isClosed) &&
    phones.every(phone => isClosed(phone) || phone.app.getTexts().includes('No results found'))
  );
}

const getSelectedTab = ({app}: SimulatedPhone<RenderedApp>): string | undefined =>
  app.getTabNames()[0];

function countTexts(texts: string[]): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const text of texts) counts[text] = (counts[text] ?? 0) + 1;
  return counts;
}

/** The texts that a phone has shown, by page and tab, and how often each text was there. */
interface ShownTexts {
  phone: SimulatedPhone<RenderedApp>;
  pages: Record<string, Record<string, number>>;
}

/** Adds the texts that the phones show at the moment. */
async function readTexts(
  textsByPhone: ShownTexts[],
  page: Page,
  simulation: Simulation<RenderedApp>,
): Promise<void> {
  const phones = textsByPhone.map(({phone}) => phone);
  if (phones.some(({app}) => app.getTexts().includes('Retry'))) {
    await sendToBackgroundAndBack(phones, simulation);
  }
  await waitForRequests(simulation);
  for (const {phone, pages} of textsByPhone) {
    const texts = phone.app.getTexts().map(removeTimes);
    const tab = getSelectedTab(phone) ?? '';
    simulation.addToLog(phone.name, `shows ${page.name} ${tab}: ${texts.join(' | ')}`);
    pages[`${page.name} ${tab} ${JSON.stringify(page.params) ?? ''}`] ??= countTexts(texts);
  }
}

/** Creates an area that renders the whole app and compares the texts on the screen. */
export function createRenderedArea({
  pages,
  reachablePages = [],
  buttons,
  buttonSequences = [],
  otherPlayersButtons,
  changingPages = {},
  staticPages = [],
  steps,
  runFinalSteps,
  findFaults,
  isAcceptable,
}: AreaOptions): RenderedArea {
  const visits = getAllVisits().filter(([name]) => pages.includes(name));
  const openPage: SimulationStep<RenderedApp> = async (phone, {random, network}) => {
    const [name, visit] = random.pick(visits);
    const params = visit.params?.({url: '', ...network.platform});
    const isAlone = random.boolean(0.3);
    if (!(await phone.run(app => app.openPage({name, params}, isAlone)))) return undefined;
    return `opens ${name} ${JSON.stringify(params) ?? ''}${isAlone ? ' and closes all other pages' : ''}`;
  };
  const pressButton: SimulationStep<RenderedApp> = async (phone, {random}) => {
    const visibleButtons = await phone.run(app => app.findVisible(buttons));
    if (!visibleButtons.length) return undefined;
    const buttonName = random.pick(visibleButtons);
    return (await phone.run(app => app.pressButton(buttonName)))
      ? `presses "${buttonName}"`
      : undefined;
  };
  const findVisibleButtons = async (phone: SimulatedPhone<RenderedApp>, names: string[]) =>
    phone.process.isAsleep ? [] : phone.run(app => app.findVisible(names));
  /** Waits for the next buttons of a sequence, because the previous button may open a page first. */
  const waitForButtons = async (
    phone: SimulatedPhone<RenderedApp>,
    names: string[],
    simulation: Simulation<RenderedApp>,
  ) => {
    for (let attempts = 5; attempts > 0; attempts--) {
      await simulation.advanceTime(1500);
      const visibleButtons = await findVisibleButtons(phone, names);
      if (visibleButtons.length) return visibleButtons;
    }
    return [];
  };
  const pressButtonSequence: SimulationStep<RenderedApp> = async (phone, simulation) => {
    const pressed: string[] = [];
    let sequences = buttonSequences;
    while (sequences.length) {
      const nextButtons = sequences.flatMap(sequence => sequence[pressed.length] ?? []);
      const visibleButtons = pressed.length
        ? await waitForButtons(phone, nextButtons, simulation)
        : await findVisibleButtons(phone, nextButtons);
      if (!visibleButtons.length) break;
      const button = simulation.random.pick(visibleButtons);
      if (!(await phone.run(app => app.pressButton(button)))) break;
      sequences = sequences.filter(sequence => sequence[pressed.length] === button);
      pressed.push(button);
    }
    return pressed.length ? `has pressed "${pressed.join('", "')}"` : undefined;
  };
  const pressSandboxButton = (
    pathPrefix: string,
    phone: SimulatedPhone<RenderedApp>,
    {random, network: {platform}}: Simulation<RenderedApp>,
  ) => {
    const button = random.pick(
      platform.control.buttons.filter(({path}) => path.startsWith(pathPrefix)),
    );
    return `"${button.label}": ${button.press(platform.world.getPlayer(phone.playerId))}`;
  };
  /**
   * On a slow connection, the player leaves a page while it is loading and returns to it.
   * Meanwhile, the page's data changes.
   */
  const returnBeforePageLoads: SimulationStep<RenderedApp> = async (phone, simulation) => {
    const {random, network} = simulation;
    const pickPage = (choices: typeof visits) => {
      const [name, visit] = random.pick(choices);
      return {name, params: visit.params?.({url: '', ...network.platform})};
    };
    const open = async (page: Page) => {
      const isOpen = await phone.run(app => app.openPage(page));
      await simulation.advanceTime(200);
      return isOpen;
    };
    // Prepare both pages before opening one. If the sandbox refused to prepare the second page, the
    // player wouldn't return to the list, whose data might have changed.
    const list = pickPage(visits.filter(([name]) => changingPages[name]));
    const otherPage = pickPage(visits);
    network.conditions = {faults: ['delayed response'], rate: 1};
    const isOpen = await open(list);
    network.conditions = NO_FAULTS;
    if (!isOpen || !(await open(otherPage))) return undefined;
    const change = pressSandboxButton(changingPages[list.name] ?? '', phone, simulation);
    await phone.run(app => app.goBack());
    return `returns to ${list.name} before the page has loaded. ${change}`;
  };
  return {
    visiblePages: [...pages, ...reachablePages],
    phones: ['demo'],
    stepCount: 40,
    runFinalSteps,
    findFaults,
    isAcceptable,
    steps: {
      signIn: async phone =>
        phone.isLoginRejected ? phone.signIn().then(() => 'signs in') : undefined,
      openPage,
      openAnotherPage: openPage,
      pressButton,
      pressAnotherButton: pressButton,
      ...(buttonSequences.length && {
        pressButtonSequence,
        pressAnotherSequence: pressButtonSequence,
      }),
      goBack: async phone => ((await phone.run(app => app.goBack())) ? 'goes back' : undefined),
      actAsOtherPlayer: (phone, simulation) =>
        pressSandboxButton(simulation.random.pick(otherPlayersButtons), phone, simulation),
      ...(Object.keys(changingPages).length && {returnBeforePageLoads}),
      ...steps,
    },
    getOpenPages: phone => phone.app.getPages(),
    async readPages(phones, opened, simulation) {
      const textsByPhone: ShownTexts[] = phones.map(phone => ({phone, pages: {}}));
      const runOnAll = async (act: (app: RenderedApp) => unknown) => {
        for (const phone of phones) await phone.run(act);
      };
      for (const page of opened as Page[]) {
        const isStatic = staticPages.includes(page.name as never);
        const isUpToDate = (app: RenderedApp) =>
          app.isInFront(page) && (!isStatic || app.isRefreshed());
        await runOnAll(app => isUpToDate(app) || app.openPage(page, true));
        await simulation.advanceTime(20_000);
        if (isStatic) {
          await runOnAll(app => app.isRefreshed() || app.pullToRefresh());
          await simulation.advanceTime(10_000);
        }
        if (hasClosedItself(phones, page)) continue;

        const tabs = [...new Set(phones.flatMap(({app}) => app.getTabNames()))].sort();
        const isSameTabSelected = new Set(phones.map(getSelectedTab)).size === 1;
        if (isSameTabSelected) await readTexts(textsByPhone, page, simulation);
        for (const tab of tabs) {
          await runOnAll(app => app.chooseTab(tab));
          await simulation.advanceTime(3000);
          await readTexts(textsByPhone, page, simulation);
        }
        await runOnAll(app => app.goBack());
      }
      return textsByPhone.map(({pages}) => pages);
    },
  };
}
