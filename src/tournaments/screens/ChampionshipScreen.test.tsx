/*
 * Renders the championship page in the app with a mocked API and checks which requests it sends
 * and which texts it shows. `openChampionship` installs an adapter that logs each URL, renders the
 * page and returns helpers that share this log. A test taps a tab, dispatches a store action or
 * refetches the tournament, waits for updates, then counts. Counting empties the log, so an
 * expected number covers only the requests since the previous count.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {AxiosError, type AxiosResponse} from 'axios';
import type {RootState} from '#/app/rootReducer';
import {setAccount} from '#/auth/session/actions';
import {realtimeResumed} from '#/core/device/resumeCount';
import zelvanApi from '#/core/rest/zelvanApi';
import {userAccountOperationSuccess} from '#/games/data/accounts/events';
import {membershipsUpdated} from '#/missions/data/memberships/events';
import {championshipUpdated} from '#/tournaments/data/championship/events';
import type {Championship} from '#/tournaments/data/championship/types';
import {renderInApp} from '../../../tests/renderInApp';
import {TournamentListContent} from './ChampionshipScreen';

/**
 * Waits 50 ms of real time inside `act`, so that mocked responses, the renders they cause and
 * follow-up requests can settle. Without it, a count could miss requests that are sent only after
 * a response.
 */
const waitForUpdates = () => act(() => new Promise(resolve => setTimeout(resolve, 50)));

/**
 * The id must stay `cup`, because the adapter recognizes the tournament by that URL. This is
 * separate from `openChampionship`, so that a test can render the page again with an existing
 * state and keep the adapter and its log.
 */
const renderChampionship = (state: Partial<RootState>) =>
  renderInApp(<TournamentListContent route={{params: {id: 'cup'}}} />, {state});

/**
 * Opens a tournament with a mocked API. `responses` maps a part of the URL to the payload, or to a
 * function that receives the query parameters. `count` returns how many requests to a path were
 * sent since the last call of `count`.
 */
async function openChampionship(
  record: Partial<Championship>,
  responses: Record<string, unknown> = {},
  entry: Partial<AxiosResponse> = {},
) {
  // Shared by the adapter, which appends to it, and `count`, which empties it.
  const requestedUrls: string[] = [];
  const cup = {id: 'cup', name: 'Cup', ...record};
  // Stays empty until `refetch` is called, so the first load returns `cup` with status 200.
  let cupResponse: Partial<AxiosResponse> = {};
  zelvanApi.setAdapter(async config => {
    const url = `${config.baseURL}/${config.url}`;
    // The `?` is appended even without parameters. A path that ends in `?`, such as
    // `/v1/championship/cup?`, therefore matches that endpoint but not the longer paths below it.
    requestedUrls.push(`${url}?${JSON.stringify(config.params)}`);
    // The first matching key wins, so a longer path must be listed before one that it contains:
    // `v2/ranking/table` before `v2/ranking`. A URL without a match gets an empty array as its
    // payload.
    const [, payload = []] = Object.entries(responses).find(([path]) => url.includes(path)) ?? [];
    const responsePayload = typeof payload === 'function' ? payload(config.params) : payload;
    const data = {payload: url.endsWith('/v1/championship/cup') ? cup : responsePayload};
    const response = {data, status: 200, statusText: '', headers: {}, config};
    // Replaces whole fields of the response. `{status: 404}` keeps the mocked body, while an entry
    // with `data` replaces the body together with its `payload` wrapper.
    if (url.includes('/subscription/user/')) Object.assign(response, entry);
    if (url.endsWith('/v1/championship/cup')) Object.assign(response, cupResponse);
    // A custom adapter has to reject failed statuses itself, because axios leaves that check to
    // the adapter.
    if (response.status >= 400) throw new AxiosError('', '', config, {}, response);
    return response;
  });
  const {store} = renderChampionship({session: {guid: 'me'}} as unknown as Partial<RootState>);
  await waitForUpdates();
  return {
    store,
    count(path: string) {
      // Removes all logged requests, not just the matching ones. `count('')` matches every URL and
      // thus serves as a reset.
      const calls = requestedUrls.splice(0).filter(url => url.includes(path));
      return calls.length;
    },
    /** Refetches the tournament. The response differs from the loaded tournament by `changes`. */
    async refetch(changes: Partial<AxiosResponse>) {
      // Applies to each later request for the tournament until the next call, so `refetch({})`
      // restores the normal response.
      cupResponse = changes;
      act(() => void store.dispatch(realtimeResumed()));
      await waitForUpdates();
    },
    async tap(text: string) {
      // Presses the last match, because a text can occur more than once on the page.
      fireEvent.press(screen.getAllByText(text).at(-1) ?? screen.getByText(text));
      await waitForUpdates();
    },
  };
}

test('refetches a restricted tournament after a reconnect', async () => {
  const page = await openChampionship({sensitive: true, joinChecks: {minAge: 18}} as never);
  expect(screen.getByText('Restricted content')).toBeOnTheScreen();
  // Drops the requests of the first load, so that only the refetch is counted below.
  page.count('');
  await act(async () => void page.store.dispatch(realtimeResumed()));
  expect(page.count('/v1/championship/cup?')).toBe(1);
});

test.each([
  ['scheduling', 'Standings are updated once the tournament starts'],
  ['started', 'Nothing to show at the moment'],
  ['paid', 'Nothing to show at the moment'],
] as const)('shows empty standings in the status %s as “%s”', async (status, text) => {
  const page = await openChampionship({status});
  await page.tap('Standings');
  expect(screen.getByText(text)).toBeOnTheScreen();
});

test.each([
  ['join', 1],
  ['paid', 0],
] as const)(
  'in the status %s, the captain sees this number of “Manage” buttons: %i',
  async (status, buttons) => {
    // The leader and the only member of the roster are the `guid` of the session, which makes the
    // user the captain of this team.
    const team = {id: 't', name: 'Owls', type: 'premade'};
    const entry = {id: 's', championship: {id: 'cup'}, leader: 'me', roster: ['me'], team};
    await openChampionship({status}, {'/subscription/user/': entry});
    // Proves that the entry has loaded. Otherwise, finding no button in the status `paid` could
    // just mean that nothing was rendered yet.
    expect(screen.getByText('Owls')).toBeOnTheScreen();
    expect(screen.queryAllByText('Manage')).toHaveLength(buttons);
  },
);

test('sends a single request when the player chooses other matches', async () => {
  const page = await openChampionship({
    status: 'started',
    groups: {1: {currentRoundNumber: 2}},
  } as never);
  await page.tap('Matches');
  expect(page.count('/match/v2')).toBe(1);
  await page.tap('Past');
  expect(page.count('/match/v2')).toBe(1);
  await page.tap('Ongoing');
  expect(page.count('/match/v2')).toBe(1);
});

test('stops loading free-for-all leaderboards at the overall one, even if it is still empty', async () => {
  // Index 0 becomes the overall leaderboard, because `0 || null` gives the round null, and its
  // rankings are null. Indexes 1 to 9 are rounds with empty rankings.
  const tables = Array.from({length: 10}, (_, i) => ({
    leaderboard: {id: `${i}`, group: 1, round: i || null},
    rankings: i ? [] : null,
  }));
  const page = await openChampionship({status: 'started', type: 'ffaLeague'} as never, {
    'v2/ranking': tables,
  });
  await page.tap('Standings');
  // Gives the page time to request more leaderboards, which would raise the count above one.
  await waitForUpdates();
  expect(page.count('v2/ranking')).toBe(1);
});

test('shows the first group of a free-for-all tournament that has a result', async () => {
  const tables = [1, 2].map(group => ({
    leaderboard: {id: `of group ${group}`, group, round: null},
    rankings: group === 1 ? [] : [{position: 1}],
  }));
  const page = await openChampionship({status: 'started', type: 'ffaLeague'} as never, {
    'v2/ranking': tables,
  });
  await page.tap('Standings');
  // The id contains spaces, so it appears encoded in the URL. Group 1 has no rankings, so the
  // table of group 2 is the one to be requested.
  expect(page.count('of%20group%202')).toBe(1);
});

test('reloads the pages of a table exactly once if a player is missing', async () => {
  // After the first request, L moves from the end to the front. If a page held ten names, the
  // first would be A to J and the second J and K, so L would be on neither until the pages are
  // reloaded in the now stable order.
  let order = 'ABCDEFGHIJKL';
  const page = await openChampionship({status: 'started', type: 'swiss'} as never, {
    'v2/ranking/table': ({offset, limit}: {offset: number; limit: number}) => {
      const names = [...order].slice(offset, offset + limit);
      order = 'LABCDEFGHIJK';
      return {
        // The size includes a team that is on none of the pages.
        leaderboard: {id: 'table', size: 13},
        rankings: names.map(name => ({id: name, placement: {entity_name: `Team ${name}`}})),
      };
    },
    'v2/ranking': [{leaderboard: {id: 'table'}, rankings: []}],
  });
  // Four requests are two pages, each loaded twice. The size of 13 never matches the 12 names, so
  // a reload that repeated until the size fits would not end. The second visit checks that this
  // also holds when the order no longer changes.
  for (const _visit of [1, 2]) {
    await page.tap('Standings');
    await waitForUpdates();
    expect(screen.getAllByText(/^Team /)).toHaveLength(12);
    expect(page.count('ranking/table')).toBe(4);
    await page.tap('Rules');
  }
});

test('loads a single page at the end of the matches, despite additional rows for titles', async () => {
  // Each match has its own group, from 1 to 10, so the list can have more rows than matches once
  // titles are added.
  const matches = Array.from({length: 10}, (_, i) => ({id: `${i}`, entityCustom: {group: i + 1}}));
  const groups = Object.fromEntries(matches.map((_, i) => [i + 1, {}]));
  const page = await openChampionship({status: 'started', groups} as never, {'/match/v2': matches});
  await page.tap('Matches');
  expect(page.count('/match/v2')).toBe(1);
  // The log is empty at this point, so the final count covers only what reaching the end of the
  // list triggers. The two waits leave time for an unwanted further page.
  fireEvent(screen.getByTestId('championship'), 'endReached');
  await waitForUpdates();
  await waitForUpdates();
  expect(page.count('/match/v2')).toBe(1);
});

test('refetches the teams after each round, and every tab on the next visit', async () => {
  const cup = {status: 'started', type: 'ffaLeague', totalGroups: 1, totalRounds: 2};
  const items = Array.from({length: 12}, (_, i) => ({id: `${i}`, team: {name: `Team ${i}`}}));
  const page = await openChampionship({...cup, groups: {1: {currentRoundNumber: 1}}} as never, {
    '/subscription/user/': {},
    '/cup/subscription': ({offset, limit}: {offset: number; limit: number}) => ({
      items: items.slice(offset, offset + limit),
    }),
    '/group/1': {items: []},
  });
  const TEAMS = '/cup/subscription?';
  const ROUNDS = '/group/1?';
  // Resets the log before the tap, so the result contains only the requests that opening the tab
  // causes.
  const countAt = async (tab: string, path: string) => {
    page.count('');
    await page.tap(tab);
    return page.count(path);
  };
  // The list of teams has two pages.
  expect(await countAt('Teams', TEAMS)).toBe(2);
  expect(await countAt('Bracket', ROUNDS)).toBe(1);
  // Reopening the teams without any change loads both pages again, whereas the bracket needs no
  // new request.
  expect(await countAt('Teams', TEAMS)).toBe(2);
  expect(await countAt('Bracket', ROUNDS)).toBe(0);

  await page.tap('Teams');
  page.count('');
  // Moves group 1 from round 1 to round 2 while the teams are shown. The page's version string
  // contains the rounds, so the tab reloads without a tap.
  const entity = {id: 'cup', groups: {1: {currentRoundNumber: 2}}};
  const {dataActionType: type} = championshipUpdated;
  await act(async () => void page.store.dispatch({type, payload: {entity}, meta: {}}));
  expect(page.count(TEAMS)).toBe(2);

  // The loaded versions are kept in a ref and are lost on unmounting. With the same store state,
  // the bracket is therefore requested again, although its last visit needed no request.
  screen.unmount();
  renderChampionship(page.store.getState());
  await waitForUpdates();
  expect(await countAt('Teams', TEAMS)).toBe(2);
  expect(await countAt('Bracket', ROUNDS)).toBe(1);
});

const SERVICE_ERROR = {errors: [{code: 'not_subscribed'}]};

// The last column tells whether the response settles the question, even if the answer is that
// there is no entry. A 403 counts as an answer only with an `errors` list, not with a token error
// or the text of a proxy.
test.each([
  ['a 404', {status: 404}, true],
  ['an empty payload', {data: {payload: null}}, true],
  ['an empty record', {data: {payload: {}}}, true],
  ['a response without a body', {status: 204, data: ''}, true],
  ['a 400 with an error of the service', {status: 400, data: SERVICE_ERROR}, true],
  ['a 403 with an error of the service', {status: 403, data: SERVICE_ERROR}, true],
  ['a 400 with a message', {status: 400, data: {message: 'There is none'}}, true],
  ['a 403 because of the token', {status: 403, data: {error: 'invalid_token'}}, false],
  ['a 403 from a proxy', {status: 403, data: 'Blocked'}, false],
])(
  'shows an error only if %s leaves open whether the player has joined',
  async (_, entry, isAnswered) => {
    await openChampionship({status: 'join', registrationMode: 'EASY_JOIN'}, {}, entry);
    expect(screen.queryAllByText(/Something went wrong/)).toHaveLength(isAnswered ? 0 : 1);
  },
);

test('refetches the registration whenever the player meets another requirement', async () => {
  // The entry refers to the registration by the id `r`, and both name the same tournament and
  // player.
  const entry = {id: 'e', championship: {id: 'cup'}, roster: ['me'], registration: {id: 'r'}};
  const registration = {id: 'r', competition: {id: 'cup'}, players: [{id: 'me'}]};
  const page = await openChampionship(
    {game: 'cs', registrationMode: 'EASY_JOIN'},
    {
      '/subscription/user/': entry,
      '/competition-signup/': registration,
    },
  );
  expect(page.count('/competition-signup/')).toBe(1);
  const createLinkAction = (user: object) => ({
    type: userAccountOperationSuccess.dataActionType,
    payload: {operation: 'register', entity: {game: 'cs'}, user},
  });
  const membershipsEvent = {
    type: membershipsUpdated.dataActionType,
    payload: {entity: [{subscriptionId: 's', membershipType: 'plus'}]},
    meta: {userId: 'me'},
  };
  // The second action repeats the same account and must not cause a request. Adding a region to it
  // does, as do the verified email and the new membership.
  for (const [change, calls] of [
    [createLinkAction({game_id: 'a'}), 1],
    [createLinkAction({game_id: 'a'}), 0],
    [createLinkAction({game_id: 'a', region: 'EU'}), 1],
    [setAccount({guid: 'me', email_verified: true}), 1],
    [membershipsEvent, 1],
  ] as const) {
    act(() => void page.store.dispatch(change));
    await waitForUpdates();
    // Compares the action type along with the count, so that a failure names the action that
    // caused it.
    expect([change.type, page.count('/competition-signup/')]).toEqual([change.type, calls]);
  }
});

test('sends one request for the entry when the page opens and in each new phase', async () => {
  const page = await openChampionship({status: 'join'});
  const countEntryRequests = () => page.count('/subscription/user/');
  expect(countEntryRequests()).toBe(1);
  const {dataActionType: type} = championshipUpdated;
  // Repeating `checkin` is not a new phase, but going back to `join` is one.
  for (const [status, requestCount] of [
    ['checkin', 1],
    ['checkin', 0],
    ['join', 1],
  ] as const) {
    const payload = {entity: {id: 'cup', status}};
    await act(async () => void page.store.dispatch({type, payload, meta: {}}));
    expect(countEntryRequests()).toBe(requestCount);
  }
  // After a reconnect, both are requested at the same time.
  await page.refetch({data: {payload: {id: 'cup', status: 'started'}}});
  // The reconnect and the change from `join` to `started` both call for the entry, yet they must
  // share one request.
  expect(countEntryRequests()).toBe(1);
});

test('does not change the rest of the page when a failed tab is refetched after a reconnect', async () => {
  const page = await openChampionship({status: 'join'} as never);
  // Installed after the page has loaded, so the tournament is already in the store and only later
  // requests fail. It doesn't write to the log, so this test counts buttons instead.
  zelvanApi.setAdapter(async config => {
    const response = {data: 'Blocked', status: 403, statusText: '', headers: {}, config};
    throw new AxiosError('', '', config, {}, response);
  });
  await page.tap('Teams');
  // One button belongs to the failed tab. A second one would mean that the header shows an error,
  // too.
  const countRetries = () => screen.getAllByText('Retry').length;
  expect(countRetries()).toBe(1);
  await act(async () => void page.store.dispatch(realtimeResumed()));
  await waitForUpdates();
  expect(countRetries()).toBe(1);
});

test('replaces the page only while the service reports that the tournament was deleted', async () => {
  const page = await openChampionship({status: 'join', registrationMode: 'EASY_JOIN'});
  const error = {errors: [{code: 'championship_not_found'}]};
  // The order matters: the page must come back after the deletion is no longer reported, and then
  // survive a 404 without the service's error code.
  for (const [response, shownTexts] of [
    [{status: 404, data: error}, ['No longer available']],
    [{}, ['Join tournament', 'Overview']],
    [{status: 404, data: 'The error page of a proxy'}, ['Join tournament', 'Overview']],
  ] as const) {
    await page.refetch(response);
    // `filter` keeps this order, so the expected texts above must be listed in the same order.
    const texts = ['Join tournament', 'Overview', 'No longer available'];
    expect(texts.filter(text => screen.queryByText(text))).toEqual(shownTexts);
  }
});
