import {isTabRoot} from '#/navigation/routes/routeTable';
import {stageSubstitution} from '../../matches';
import type {Drawn, Page} from '../drawn';
import type {Evening, Step} from '../evening';
import type {Phone} from '../phone';
import {drawnArea} from './drawnArea';

/** What leads on from a queue to the result, the most urgent first. */
const NEXT = [
  ...['Accept', 'Go to matchroom', 'Choose lineup', 'Pick', 'Drop', 'Submit Results'],
  ...['Confirm results', 'Review results', 'Set result', 'Play'],
];
const HOURS = 10_000_000;

/** The player's matches: under way and to come, more often than those that were played last. */
function matchesOf(phone: Phone<Drawn>, {network}: Evening<Drawn>) {
  const {matches} = network.platform.world;
  const present = Object.values(matches.byState(phone.playerId)).flat() as {id: string}[];
  const past = matches.finished(({id}) => matches.playerIdsOf(id).includes(phone.playerId));
  const ids = present.map(({id}) => id);
  return [...ids, ...ids, ...past.slice(0, 2).map(({record}) => record.id)];
}

const opensRoom: Step<Drawn> = async (phone, evening) => {
  const matchId = evening.chance.pick(matchesOf(phone, evening));
  const isOpen =
    matchId && (await phone.does(app => app.open({name: 'Matchroom', params: {matchId}})));
  return isOpen ? `opens the room of ${matchId}` : undefined;
};

const typesResult: Step<Drawn> = async (phone, {chance}) => {
  const scores = chance.pick([['13', '7', '13', '2'], ['4', '13', '16', '14', '9', '13'], ['13']]);
  const isTyped = await phone.does(app => app.type('Enter score', ...scores));
  return isTyped ? `types ${scores}` : undefined;
};

/** Does what comes next, as somebody who wants to play a match to its end. */
const playsOn: Step<Drawn> = async (phone, evening) => {
  const [words] = await phone.does(app => app.among(NEXT));
  const {matches} = evening.network.platform.world;
  const matchId = matches.currentOf(phone.playerId);
  const isAway = matchId && phone.app.pages()[0]?.name !== 'Matchroom';
  if (isAway && words !== 'Accept' && evening.chance.happens(0.5)) return opensRoom(phone, evening);
  if (words === 'Submit Results' && evening.chance.happens(0.5)) return typesResult(phone, evening);
  return words && (await phone.does(app => app.press(words))) ? `presses "${words}"` : undefined;
};

/** From the queue through the match room to the result. */
const area = drawnArea({
  pages: ['Hub'],
  presses: [
    ...['Play', 'Leave queue', 'Call admin', 'Choose lineup', 'Save', 'Retry', 'Scoreboard'],
    ...['Join hub', 'Save for later', 'Dispute', 'Accept', 'Pick', 'Drop', 'Close'],
  ],
  roads: [
    ['Choose lineup', 'Mirelle', 'Jun', 'Save'],
    ['Review results', 'Dispute'],
    ['Play', 'Play', 'Accept', 'Go to matchroom'],
  ],
  others: [
    ...['find-match', 'captain-match', 'captain-match', 'captain-match', 'advance-match'],
    ...['advance-match', 'advance-match', 'matches/', 'tournaments/propose', 'tournaments/play'],
  ],
  steps: {
    opensMore: opensRoom,
    pressesMore: playsOn,
    playsOn,
    playsOnAndOn: playsOn,
    typesResult,
    async opensMatches(phone) {
      const isOpen = await phone.does(app => app.open({name: 'Matches'}));
      return isOpen ? 'opens the list of matches' : undefined;
    },
    /** A tournament's match begins, and its captains choose who plays. */
    isCalled(phone, {network}) {
      const {world} = network.platform;
      if (world.matches.isPlaying(phone.playerId)) return undefined;
      return `is called to ${stageSubstitution(world).matchId}`;
    },
    /** So that some matches and queues still are as they are when all is calm. */
    takesTime(_phone, {network}) {
      const {pace} = network.platform.world.matches;
      if (pace.play === HOURS) return undefined;
      const slow = {search: HOURS, voteTurn: HOURS, connect: HOURS, play: HOURS, reportTurn: HOURS};
      Object.assign(pace, slow);
      return 'everybody takes hours from now on';
    },
  },
});

/** The list of matches is looked at too, whether or not it is open. Other areas look at the tabs. */
export const match: typeof area = {
  ...area,
  opened(phone) {
    const open = (area.opened(phone) as Page[]).filter(({name}) => !isTabRoot(name));
    const pages: Page[] = [...open, {name: 'Matches'}];
    const keyOf = ({name, params}: Page) =>
      name === 'Matches' ? name : `${name} ${JSON.stringify(params)}`;
    const keys = pages.map(keyOf);
    return pages.filter((_, i) => keys.indexOf(keys[i] as string) === i);
  },
};
