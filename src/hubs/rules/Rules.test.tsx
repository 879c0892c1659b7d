import {screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import type {Hub} from '#/hubs/data/hub/types';
import {getQueuesByEntity} from '#/matchmaking/data/queues/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {queuesOfHub} from '../useActiveQueue';
import {Rules} from './Rules';

const {requestId} = getQueuesByEntity.getRequestIdAndPagination(queuesOfHub('h'));

test.each([
  [0, 5, ['Level 0', 'Level 5']],
  [null, 5, ['Level 0', 'Level 5']],
  [4, undefined, ['Level 4', 'Level 10']],
  [0, null, []],
])('a hub for levels %s to %s names %j', (minSkillLevel, maxSkillLevel, levels) => {
  const loaded = {status: 'loaded', result: [], lastRequested: Date.now()};
  const state = {queues_next: {entities: {}, requests: {[requestId]: loaded}}};
  const hub = {guid: 'h', minSkillLevel, maxSkillLevel} as Hub;
  renderInApp(<Rules hub={hub} />, {state: state as unknown as Partial<RootState>});
  const badges = screen.queryAllByTestId('levelImage');
  expect(badges.map(({props}) => props.accessibilityLabel)).toEqual(levels);
  expect(screen.queryAllByText('Skill level')).toHaveLength(levels.length ? 1 : 0);
});
