/*
 * Renders mission components inside the app's test wrapper and checks which texts a player sees.
 * The tests cover the buttons of an active and a finished campaign, the time shown for a schedule,
 * and how the mission screen reacts to changing server answers. The last one replaces only the
 * HTTP adapter, so the real request code runs between the fake answer and the screen.
 */
import {act, screen} from '@testing-library/react-native';
import {AxiosError, type AxiosResponse} from 'axios';
import type {ComponentProps} from 'react';
import type {RootState} from '#/app/rootReducer';
import {realtimeResumed} from '#/core/device/resumeCount';
import zelvanApi from '#/core/rest/zelvanApi';
import {renderInApp} from '../../tests/renderInApp';
import {addMetadata} from './data/campaigns/metadata';
import type {Campaign} from './data/campaigns/types';
import {MissionsItem} from './list/MissionsItem';
import {MissionRows} from './mission/MissionRows';
import {MissionScreen} from './mission/MissionScreen';

/**
 * The status doubles as the ID, so the four missions have different IDs.
 */
const missions = (['active', 'complete', 'upgrade', 'available'] as const).map(status => ({
  ...{id: status, type: 'wins' as const, status},
}));
const read = (texts: RegExp) => screen.queryAllByText(texts).map(({props}) => props.children);

test.each([
  ['active', ['Active', 'Upgrade', 'Visit website', 'Change']],
  ['finished', []],
] as const)('offers the right buttons in a campaign that is %s: %j', (status, offers) => {
  renderInApp(<MissionRows campaign={{id: 'c', status, missions}} />);
  // The pattern also matches "Select", so the test fails if such a button appears.
  expect(read(/Active|Upgrade|Visit|Select|Change/).flat()).toEqual(offers);
});

const day = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString();

test.each<[Campaign['schedule'], RegExp]>([
  [{start_date: day(-2)}, /^Siege$/],
  [null, /^Siege$/],
  [{start_date: day(2)}, /^Siege - Starts in /],
  [{start_date: day(-2), end_date: day(2)}, /^Siege - Ends in /],
])('shows the right time for a campaign with the schedule %j', (schedule, text) => {
  const campaign = {id: 'c', name: 'Laps', schedule, requirements: {game: 'siege'}};
  // The expected label comes from this entity, found by the campaign's `requirements.game`, not
  // from the campaign's name.
  const games = {entities: {siege: {frontend: {shortLabel: 'Siege'}}}};
  renderInApp(<MissionsItem showGame campaign={addMetadata(campaign)} />, {
    state: {games} as unknown as Partial<RootState>,
  });
  expect(screen.getByText(text)).toBeOnTheScreen();
});

test('replaces the page only while the service reports that the mission no longer exists', async () => {
  let response = {status: 200, data: {payload: {id: 'c', name: 'Five wins'}} as unknown};
  // The adapter reads `response` on each request, so assigning a new value changes the next
  // answer. It must throw for other statuses itself, because axios leaves that check to the
  // adapter.
  zelvanApi.setAdapter(async config => {
    const complete = {...response, config, statusText: '', headers: {}} as AxiosResponse;
    if (response.status === 200) return complete;
    throw new AxiosError('Refused', 'ERR', config, {}, complete);
  });
  const props = {route: {params: {id: 'c'}}} as ComponentProps<typeof MissionScreen>;
  const {store} = renderInApp(<MissionScreen {...props} />);
  const loaded = response;
  // Both failures are 404s, but only the body with the code `not_found` replaces the page. Loading
  // successfully in between shows that the page comes back.
  const deleted = {status: 404, data: {errors: [{code: 'not_found'}]}};
  const proxyError = {status: 404, data: 'Not found'};
  for (const [next, shown] of [
    [loaded, ['Five wins', 'Overview']],
    [deleted, ['No longer available']],
    [loaded, ['Five wins', 'Overview']],
    [proxyError, ['Five wins', 'Overview']],
  ] as const) {
    response = next;
    act(() => void store.dispatch(realtimeResumed()));
    await act(() => new Promise(resolve => setTimeout(resolve, 50)));
    const texts = ['Five wins', 'Overview', 'No longer available'];
    expect(texts.filter(text => screen.queryAllByText(text).length)).toEqual(shown);
  }
});
