import {isTabRoot} from '#/navigation/routes/routeTable';
import {HUBS} from '#sandbox/world/story';
import {stageSubstitution} from '../../matches';
import type {Drawn, Page} from '../drawn';
import type {Step} from '../evening';
import {drawnArea} from './drawnArea';

/** What leads on to the result, the most urgent first. */
const NEXT = [
  ...['Accept', 'Go to matchroom', 'Submit Results', 'Confirm results', 'Choose lineup'],
  ...['Pick', 'Drop', 'Review results', 'Set result'],
];
const IN_MATCH = ['Matchroom', 'MatchCheckin', 'SetResults', 'TeamLineup'];
const HOURS = 10_000_000;

const press =
  (path: string): Step<Drawn> =>
  (phone, {network: {platform}}) => {
    const button = platform.control.buttons.find(one => one.path === path);
    return button && `"${button.label}": ${button.press(platform.world.player(phone.playerId))}`;
  };

/** What others do when all is calm: a hub's queue closes, opens and fills, and one of these happens. */
const QUEUE = ['queues/toggle', 'queues/toggle', 'queues/fill'];
const ENDINGS = [
  ['advance-match'],
  ['advance-match', 'advance-match'],
  ['matches/revote'],
  ['advance-match', 'matches/revote'],
  ['matches/pause'],
  ['matches/dispute'],
  ['matches/abort'],
  ['matches/abort', 'captain-match', 'advance-match'],
];

/** How a player comes to a match. */
const BEGINNINGS: Step<Drawn>[] = [
  press('find-match'),
  press('captain-match'),
  press('captain-match'),
  async phone => {
    const hub = {name: 'Hub', params: {id: HUBS.emberNights.id}};
    if (!phone.app.isInFront(hub)) {
      return phone.does(app => (app.open(hub) ? 'opens a hub to play there' : undefined));
    }
    return phone.does(app => (app.press('Play') ? 'presses "Play"' : undefined));
  },
  (_phone, {network}) => `is called to ${stageSubstitution(network.platform.world, {}).matchId}`,
];

const opensRoom: Step<Drawn> = async (phone, {chance, network}) => {
  const {matches} = network.platform.world;
  const present = Object.values(matches.byState(phone.playerId)).flat() as {id: string}[];
  const past = matches.finished(({id}) => matches.playerIdsOf(id).includes(phone.playerId));
  const ids = [...present.map(({id}) => id), ...past.slice(0, 2).map(({record}) => record.id)];
  const page = {name: 'Matchroom', params: {matchId: chance.pick(ids)}};
  const isOpen = ids.length > 0 && (await phone.does(app => app.open(page)));
  return isOpen ? `opens ${page.params.matchId}` : undefined;
};

/** Does what comes next, as somebody who wants to play a match to its end. */
const takesNextStep: Step<Drawn> = async (phone, evening) => {
  const {chance, network} = evening;
  const matchId = network.platform.world.matches.currentOf(phone.playerId);
  const [next = ''] = await phone.does(app => app.among(NEXT));
  const isUrgent = next === 'Accept' || next === 'Go to matchroom';
  if (!isUrgent && !matchId) return chance.pick(BEGINNINGS)(phone, evening);
  if (!isUrgent && !IN_MATCH.includes(phone.app.pages()[0]?.name ?? '')) {
    const room = {name: 'Matchroom', params: {matchId}};
    return phone.does(app => (app.open(room) ? `goes to ${matchId}` : undefined));
  }
  if (next === 'Submit Results' && chance.happens(0.5)) {
    const scores = chance.pick(['13 7 13 2', '4 13 16 14 9 13', '13']);
    await phone.does(app => app.type('Enter score', ...scores.split(' ')));
    return `types ${scores}`;
  }
  if (next && chance.happens(0.8)) {
    return phone.does(app => (app.press(next) ? `presses "${next}"` : undefined));
  }
  return press('advance-match')(phone, evening);
};

const playsOn: Step<Drawn> = async (phone, evening) => {
  const done: string[] = [];
  for (let left = evening.chance.between(1, 6); left > 0 && !phone.life.isAsleep; left--) {
    done.push((await evening.attempt(takesNextStep, phone)) ?? 'waits');
    await evening.pass(evening.chance.number(5000));
  }
  return done.join(', ');
};

/** From now on matches and queues stay as they are for hours, unless somebody moves them on. */
const takesTime: Step<Drawn> = (_phone, {network}) => {
  const {pace} = network.platform.world.matches;
  if (pace.play === HOURS) return undefined;
  const slow = {search: HOURS, voteTurn: HOURS, connect: HOURS, play: HOURS, reportTurn: HOURS};
  Object.assign(pace, slow);
  return 'everybody takes hours from now on';
};

/** From the queue through the match room to the result. */
const area = drawnArea({
  pages: ['Hub'],
  leadsTo: ['Matchroom', 'MatchroomTeam', 'MatchCheckin', 'SetResults', 'TeamLineup', 'Matches'],
  presses: [
    ...['Leave queue', 'Call admin', 'Jun', 'Save', 'Retry', 'Scoreboard', 'Join hub'],
    ...['team_demo', 'team_Jun'],
    ...['Save for later', 'Dispute'],
  ],
  others: ['advance-match', 'matches/', 'queues/', 'tournaments/propose', 'tournaments/play'],
  steps: {
    opensRoom,
    playsOn,
    pressesMore: playsOn,
    opensMore: playsOn,
    async opensMatches(phone) {
      const isOpen = await phone.does(app => app.open({name: 'Matches'}));
      return isOpen ? 'opens the list of matches' : undefined;
    },
    takesTime,
  },
});

/** The list of matches is looked at too, whether or not it is open. Other areas look at the tabs. */
export const match: typeof area = {
  ...area,
  length: 25,
  async lastly(phone, evening) {
    takesTime(phone, evening);
    const done = [await playsOn(phone, evening)];
    // Half of the players look at something else meanwhile, and some of those hear of nothing.
    if (evening.chance.happens(0.5)) await phone.sleep();
    if (phone.life.isAsleep && evening.chance.happens(0.5)) phone.cutLines();
    for (const path of [...QUEUE, ...evening.chance.pick(ENDINGS)]) {
      done.push(await evening.attempt(press(path), phone));
      await evening.pass(evening.chance.number(10_000));
    }
    await phone.wake();
    // Until others have accepted, picked and answered.
    await evening.pass(90_000);
    evening.tell(phone.name, `— ${done.filter(Boolean).join(', ')}`);
  },
  opened(phone) {
    // The room below a team's page reads for it.
    const isJudged = ({name}: Page) => !isTabRoot(name) && name !== 'MatchroomTeam';
    const open = (area.opened(phone) as Page[]).filter(isJudged);
    const pages: Page[] = [...open, {name: 'Matches'}];
    const keyOf = ({name, params}: Page) =>
      name === 'Matches' ? name : `${name} ${JSON.stringify(params)}`;
    const keys = pages.map(keyOf);
    return pages.filter((_, i) => keys.indexOf(keys[i] as string) === i);
  },
};
