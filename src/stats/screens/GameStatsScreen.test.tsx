/*
 * Renders the whole `GameStats` screen against a fake HTTP adapter and checks what the player sees
 * when requests fail in different ways. Each test installs its own adapter before rendering,
 * because the screen sends requests as soon as it mounts. The adapters answer by URL and reject
 * with an `AxiosError`, so the real request and error handling runs.
 */
import {act, screen, waitFor} from '@testing-library/react-native';
import {AxiosError} from 'axios';
import {realtimeResumed} from '#/core/device/resumeCount';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../tests/renderInApp';
import {GameStats} from './GameStatsScreen';

test.each([
  ['a game without any stats', {id: 'ann'}, 'Skill level'],
  ['a nickname that nobody has', {nickname: 'Nobody'}, 'No results found'],
])('shows %s without an error message', async (_, who, text) => {
  // Counts the requests that are still waiting for an answer, so that the test can tell when the
  // screen has settled.
  let inFlightCount = 0;
  zelvanApi.setAdapter(async config => {
    inFlightCount += 1;
    await new Promise(setImmediate);
    inFlightCount -= 1;
    const response = {status: 404, data: {}, statusText: '', headers: {}, config};
    if (config.url !== '/users/ann') throw new AxiosError('', '', config, {}, response);
    return {...response, status: 200, data: {payload: {id: 'ann', nickname: 'Ann'}}};
  });
  const params = {...who, gameId: 'g', label: 'G'};
  renderInApp(<GameStats {...({route: {params}} as ScreenProps<'GameStats'>)} />);
  expect(await screen.findByText(text, {}, {timeout: 5000})).toBeOnTheScreen();
  // An error could still arrive after the text is found. Without this wait, the check for "Retry"
  // could pass too early.
  await waitFor(() => expect(inFlightCount).toBe(0));
  expect(screen.queryByText('Retry')).toBeNull();
});

test('hides only the summary values if their request fails', async () => {
  const answers: Record<string, unknown> = {
    '/users/ann': {payload: {id: 'ann', nickname: 'Ann'}},
    '/configuration/g': {
      id: 'g',
      mapping: {kills: {label: {en: 'Kills'}}, wins: {label: {en: 'Wins'}}},
      grouping: {main_stats: ['wins'], performance_by_match: ['kills']},
    },
  };
  zelvanApi.setAdapter(async config => {
    const data = answers[config.url ?? ''];
    // Every URL that isn't in `answers` fails with 503, which, unlike 404, counts as a real error.
    const status = data ? 200 : 503;
    const response = {status, data, statusText: '', headers: {}, config};
    if (!data) throw new AxiosError('', '', config, {}, response);
    return response;
  });
  const params = {id: 'ann', gameId: 'g', label: 'G'};
  renderInApp(<GameStats {...({route: {params}} as ScreenProps<'GameStats'>)} />);
  expect(await screen.findAllByText('Retry', {}, {timeout: 15_000})).toHaveLength(1);
  expect(screen.getByText('Summary')).toBeOnTheScreen();
  expect(screen.queryByText('Wins')).toBeNull();
  expect(screen.getByText('Kills')).toBeOnTheScreen();
});

test('loads the stats after a reconnect if the screen was opened offline', async () => {
  let isOnline = false;
  zelvanApi.setAdapter(async config => {
    // This error has no response, as when the device is offline.
    if (!isOnline) throw new AxiosError('Network Error', 'ECONNABORTED', config, {});
    const user = {id: 'ann', nickname: 'Ann', games: {g: {skill_level: 7}}};
    const data = config.url === '/users/ann' ? {payload: user} : null;
    return {status: 200, data, statusText: '', headers: {}, config};
  });
  const params = {id: 'ann', gameId: 'g', label: 'G'};
  const {store} = renderInApp(<GameStats {...({route: {params}} as ScreenProps<'GameStats'>)} />);
  expect(await screen.findByText('Retry', {}, {timeout: 5000})).toBeOnTheScreen();
  // Must come before the dispatch, or the refetch would fail again.
  isOnline = true;
  act(() => void store.dispatch(realtimeResumed()));
  expect(await screen.findByText('Level 7', {}, {timeout: 5000})).toBeOnTheScreen();
});
