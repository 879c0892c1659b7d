import {isTabRoot} from '#/navigation/routes/routeTable';
import {HUBS} from '#sandbox/world/story';
import {stageSubstitution} from '../../stageMatch';
import type {Page, RenderedApp} from '../renderedApp';
import type {SimulationStep} from '../simulation';
import {createRenderedArea} from './renderedArea';

/** Buttons that bring a match closer to its result. The most urgent buttons come first. */
const NEXT_STEP_BUTTONS = [
  ...['Accept', 'Go to matchroom', 'Submit Results', 'Confirm results', 'Choose lineup'],
  ...['Pick', 'Drop', 'Review results', 'Set result'],
];
const MATCH_PAGES = ['Matchroom', 'MatchCheckin', 'SetResults', 'TeamLineup'];
const LONG_DELAY_MS = 10_000_000;

const pressSandboxButton =
  (path: string): SimulationStep<RenderedApp> =>
  (phone, {network: {platform}}) => {
    const button = platform.control.buttons.find(one => one.path === path);
    return button && `"${button.label}": ${button.press(platform.world.getPlayer(phone.playerId))}`;
  };

/**
 * Buttons of the sandbox for the final steps. They close, open and fill the queue of a hub.
 * Afterwards, one row of `FINAL_BUTTONS` is pressed.
 */
const QUEUE_BUTTONS = ['queues/toggle', 'queues/toggle', 'queues/fill'];
const FINAL_BUTTONS = [
  ['advance-match'],
  ['advance-match', 'advance-match'],
  ['matches/revote'],
  ['advance-match', 'matches/revote'],
  ['matches/pause'],
  ['matches/dispute'],
  ['matches/abort'],
  ['matches/abort', 'captain-match', 'advance-match'],
];

/** The different ways in which a player can get into a match. */
const WAYS_INTO_MATCH: SimulationStep<RenderedApp>[] = [
  pressSandboxButton('find-match'),
  pressSandboxButton('captain-match'),
  pressSandboxButton('captain-match'),
  async phone => {
    const hub = {name: 'Hub', params: {id: HUBS.emberNights.id}};
    if (!phone.app.isInFront(hub)) {
      return phone.run(app => (app.openPage(hub) ? 'opens a hub to play there' : undefined));
    }
    return phone.run(app => (app.pressButton('Play') ? 'presses "Play"' : undefined));
  },
  (_phone, {network}) =>
    `must choose a lineup for ${stageSubstitution(network.platform.world, {}).matchId}`,
];

const openMatchroom: SimulationStep<RenderedApp> = async (phone, {random, network}) => {
  const {matches} = network.platform.world;
  const present = Object.values(matches.getMatchesByState(phone.playerId)).flat() as {id: string}[];
  const past = matches.getFinishedMatches(({id}) =>
    matches.getPlayerIds(id).includes(phone.playerId),
  );
  const ids = [...present.map(({id}) => id), ...past.slice(0, 2).map(({record}) => record.id)];
  const page = {name: 'Matchroom', params: {matchId: random.pick(ids)}};
  const isOpen = ids.length > 0 && (await phone.run(app => app.openPage(page)));
  return isOpen ? `opens ${page.params.matchId}` : undefined;
};

/** Takes the next step of a player who wants to finish a match, or who must join a match first. */
const takeNextStep: SimulationStep<RenderedApp> = async (phone, simulation) => {
  const {random, network} = simulation;
  const matchId = network.platform.world.matches.findCurrentMatchId(phone.playerId);
  const [nextButton = ''] = await phone.run(app => app.findVisible(NEXT_STEP_BUTTONS));
  const isUrgent = nextButton === 'Accept' || nextButton === 'Go to matchroom';
  if (!isUrgent && !matchId) return random.pick(WAYS_INTO_MATCH)(phone, simulation);
  if (!isUrgent && !MATCH_PAGES.includes(phone.app.getPages()[0]?.name ?? '')) {
    const room = {name: 'Matchroom', params: {matchId}};
    return phone.run(app => (app.openPage(room) ? `goes to ${matchId}` : undefined));
  }
  if (nextButton === 'Submit Results' && random.boolean(0.5)) {
    const scores = random.pick(['13 7 13 2', '4 13 16 14 9 13', '13']);
    await phone.run(app => app.typeText('Enter score', ...scores.split(' ')));
    return `types ${scores}`;
  }
  if (nextButton && random.boolean(0.8)) {
    return phone.run(app => (app.pressButton(nextButton) ? `presses "${nextButton}"` : undefined));
  }
  return pressSandboxButton('advance-match')(phone, simulation);
};

const continueMatch: SimulationStep<RenderedApp> = async (phone, simulation) => {
  const results: string[] = [];
  let remainingSteps = simulation.random.between(1, 6);
  for (; remainingSteps > 0 && !phone.process.isAsleep; remainingSteps--) {
    results.push((await simulation.tryStep(takeNextStep, phone)) ?? 'waits');
    await simulation.advanceTime(simulation.random.number(5000));
  }
  return results.join(', ');
};

/** Makes the simulated opponents wait for hours, so that only further steps change matches. */
const slowDownMatches: SimulationStep<RenderedApp> = (_phone, {network}) => {
  const {delays} = network.platform.world.matches;
  if (delays.play === LONG_DELAY_MS) return undefined;
  const slow = {
    search: LONG_DELAY_MS,
    substitution: LONG_DELAY_MS,
    voteTurn: LONG_DELAY_MS,
    connect: LONG_DELAY_MS,
    play: LONG_DELAY_MS,
    reportTurn: LONG_DELAY_MS,
  };
  Object.assign(delays, slow);
  return 'other players need hours for each step from now on';
};

/** Simulates matches, from the queue to the result. */
const area = createRenderedArea({
  pages: ['Hub'],
  reachablePages: [
    'Matchroom',
    'MatchroomTeam',
    'MatchCheckin',
    'SetResults',
    'TeamLineup',
    'Matches',
  ],
  buttons: [
    ...['Leave queue', 'Call admin', 'Jun', 'Save', 'Retry', 'Scoreboard', 'Join hub'],
    ...['team_demo', 'team_Jun'],
    ...['Save for later', 'Dispute'],
  ],
  otherPlayersButtons: [
    'advance-match',
    'matches/',
    'queues/',
    'tournaments/propose',
    'tournaments/play',
  ],
  steps: {
    openMatchroom,
    continueMatch,
    // Replace two common steps of all areas, so that players spend more time on matches.
    pressAnotherButton: continueMatch,
    openAnotherPage: continueMatch,
    async openMatchList(phone) {
      const isOpen = await phone.run(app => app.openPage({name: 'Matches'}));
      return isOpen ? 'opens the list of matches' : undefined;
    },
    slowDownMatches,
  },
});

/** Always compares the list of matches, even if it isn't open. Other areas compare the tabs. */
export const match: typeof area = {
  ...area,
  stepCount: 25,
  async runFinalSteps(phone, simulation) {
    slowDownMatches(phone, simulation);
    const results = [await continueMatch(phone, simulation)];
    // Half of the players leave the app during the next changes, and some of them also lose the
    // connection.
    if (simulation.random.boolean(0.5)) await phone.sleep();
    if (phone.process.isAsleep && simulation.random.boolean(0.5)) phone.disconnect();
    for (const path of [...QUEUE_BUTTONS, ...simulation.random.pick(FINAL_BUTTONS)]) {
      results.push(await simulation.tryStep(pressSandboxButton(path), phone));
      await simulation.advanceTime(simulation.random.number(10_000));
    }
    await phone.wake();
    // Wait until the check-in is over, and the other players have chosen maps and confirmed results.
    await simulation.advanceTime(150_000);
    simulation.addToLog(phone.name, `— ${results.filter(Boolean).join(', ')}`);
  },
  getOpenPages(phone) {
    // Skip `MatchroomTeam`, because this page needs the data of the match room below it.
    const isCompared = ({name}: Page) => !isTabRoot(name) && name !== 'MatchroomTeam';
    const open = (area.getOpenPages(phone) as Page[]).filter(isCompared);
    const pages: Page[] = [...open, {name: 'Matches'}];
    const getPageKey = ({name, params}: Page) =>
      name === 'Matches' ? name : `${name} ${JSON.stringify(params)}`;
    const keys = pages.map(getPageKey);
    return pages.filter((_, i) => keys.indexOf(keys[i] as string) === i);
  },
};
