import {act, fireEvent, screen} from '@testing-library/react-native';
import {AxiosError, type InternalAxiosRequestConfig} from 'axios';
import {RefreshControl} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {realtimeResumed} from '#/core/device/gaps';
import zelvanApi from '#/core/rest/zelvanApi';
import {getMatch} from '#/matchmaking/data/match/requests';
import type {Match} from '#/matchmaking/data/match/types';
import {renderInApp} from '../../../tests/renderInApp';
import {Matchroom} from './MatchroomScreen';

const MINUTE_MS = 60_000;

/** What each service answers: a body, or the status of a refusal. */
const answers: Record<string, unknown> = {tickets: {tickets: []}};
let asked: string[] = [];
zelvanApi.setAdapter(async (config: InternalAxiosRequestConfig) => {
  const service = /\/(\w+)\/v\d/.exec(config.baseURL ?? '')?.[1] ?? '';
  asked.push(service);
  const data = answers[service];
  const status = typeof data === 'number' ? data : 200;
  const response = {data, status, statusText: '', headers: {}, config};
  if (status === 200) return response;
  throw new AxiosError('Refused', 'ERR_BAD_REQUEST', config, {}, response);
});

const pass = (ms = 100) => act(async () => void (await jest.advanceTimersByTimeAsync(ms)));

async function passGap({store}: Room) {
  await act(async () => void store.dispatch(realtimeResumed()));
  await pass();
}

type Room = Awaited<ReturnType<typeof open>>;

async function open(state: string, held: Partial<RootState> = {}) {
  const team = {roster: [{id: 'you'}]};
  const match = {id: 'm', version: 1, state, teams: {faction1: team, faction2: team}};
  answers.match = {payload: match};
  const session = {guid: 'me'} as RootState['session'];
  const {store} = renderInApp(<Matchroom route={{params: {matchId: 'm'}}} />, {
    state: {session, ...held},
  });
  await pass();
  return {
    store,
    match,
    /** How often a service is asked after this. */
    count(service: string) {
      asked = [];
      return () => asked.filter(name => name === service).length;
    },
  };
}

beforeEach(() => jest.useFakeTimers({doNotFake: ['queueMicrotask']}));
afterEach(() => jest.useRealTimers());

test('a room that can’t be read after a gap goes on asking, unless its match is gone', async () => {
  const room = await open('MANUAL_RESULT');
  answers.match = 403;
  await passGap(room);
  await pass(4000);
  expect(screen.getByText('Manual result')).toBeOnTheScreen();
  answers.match = {payload: {...room.match, version: 2, state: 'FINISHED'}};
  await pass(2000);
  expect(screen.getByText('Finished')).toBeOnTheScreen();

  const countMatch = room.count('match');
  answers.match = 404;
  await passGap(room);
  await pass(MINUTE_MS);
  expect(countMatch()).toBe(1);
});

test('what was pushed before the room listened comes with a read of its own', async () => {
  const args = {matchId: 'm'};
  const {requestId} = getMatch.getRequestIdAndPagination(args);
  const matches = {entities: {}, requests: {[requestId]: {status: 'loading'}}};
  const {store, match} = await open('MANUAL_RESULT', {matches} as unknown as Partial<RootState>);
  const old = {...match, version: 0, state: 'ONGOING'} as Match;
  await act(async () => void store.dispatch(getMatch.success(requestId, old, args)));
  await pass();
  expect(screen.getByText('Manual result')).toBeOnTheScreen();
});

test('stats that weren’t there yet come with a pull', async () => {
  answers.stats = [];
  const {count} = await open('FINISHED');
  fireEvent.press(screen.getByText('Scoreboard'));
  await pass();
  expect(screen.getByText('No results found')).toBeOnTheScreen();
  const countStats = count('stats');
  act(() => screen.UNSAFE_getByType(RefreshControl).props.onRefresh());
  await pass();
  expect(countStats()).toBe(1);
});
