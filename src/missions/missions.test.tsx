import {screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {renderInApp} from '../../tests/renderInApp';
import {addMetadata} from './data/campaigns/metadata';
import type {Campaign} from './data/campaigns/types';
import {MissionsItem} from './list/MissionsItem';
import {MissionRows} from './mission/MissionRows';

const missions = (['active', 'complete', 'upgrade', 'available'] as const).map(status => ({
  ...{id: status, type: 'wins' as const, status},
}));
const read = (texts: RegExp) => screen.queryAllByText(texts).map(({props}) => props.children);

test.each([
  ['active', ['Active', 'Upgrade', 'Visit website', 'Change']],
  ['finished', []],
] as const)('offers the right buttons in a campaign that is %s: %j', (status, offers) => {
  renderInApp(<MissionRows campaign={{id: 'c', status, missions}} />);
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
  const games = {entities: {siege: {frontend: {shortLabel: 'Siege'}}}};
  renderInApp(<MissionsItem showGame campaign={addMetadata(campaign)} />, {
    state: {games} as unknown as Partial<RootState>,
  });
  expect(screen.getByText(text)).toBeOnTheScreen();
});
