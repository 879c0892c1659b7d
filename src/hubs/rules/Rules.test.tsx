/*
 * Renders `Rules` against a prepared Redux state and checks the texts and level badges that
 * players see. The first table covers which queue decides the anti-cheat and Elo rows, and the
 * second covers the hub's own skill level range.
 */
import {screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import type {Hub} from '#/hubs/data/hub/types';
import {getQueuesByEntity} from '#/matchmaking/data/queues/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {getHubQueuesArgs} from '../useActiveQueue';
import {Rules} from './Rules';

/**
 * Derived from the same arguments that `Rules` passes for hub `h`. With another ID, the component
 * wouldn't find the prepared request.
 */
const {requestId} = getQueuesByEntity.getRequestIdAndPagination(getHubQueuesArgs('h'));

const createState = (queues: object[] = []) => {
  const entities = Object.fromEntries(queues.map((queue, i) => [i, queue]));
  // `result` lists the keys of `entities`, so two queues are stored as `0` and `1` and listed in
  // that order.
  const loaded = {status: 'loaded', result: Object.keys(entities), lastRequested: Date.now()};
  const state = {queues_next: {entities, requests: {[requestId]: loaded}}};
  return {state: state as unknown as Partial<RootState>};
};

test.each([
  [[], ['Not required', 'No']],
  [[{open: false}], ['Required', 'Yes']],
  [[{open: true, paused: true}], ['Required', 'Yes']],
  [
    [{open: false}, {open: true, anticheatRequired: false}],
    ['Not required', 'Yes'],
  ],
])('with the queues %j, the hub rules show %j', (queues, texts) => {
  // Each queue overrides these defaults. In the last case, the open second queue wins over the
  // closed first one: its own `false` gives "Not required", and the default `calculateElo` gives
  // "Yes".
  const rules = {anticheatRequired: true, calculateElo: true};
  renderInApp(
    <Rules hub={{guid: 'h'} as Hub} />,
    createState(queues.map(queue => ({...rules, ...queue}))),
  );
  const shown = screen.getAllByText(/^(Not r|R)equired$|^Yes$|^No$/);
  expect(shown.map(({props}) => props.children)).toEqual(texts);
});

test.each([
  [0, 5, ['Level 0', 'Level 5']],
  [null, 5, ['Level 0', 'Level 5']],
  [4, undefined, ['Level 4', 'Level 10']],
  [0, null, []],
])(
  'with the skill levels %s to %s, the hub rules show %j',
  (minSkillLevel, maxSkillLevel, levels) => {
    renderInApp(<Rules hub={{guid: 'h', minSkillLevel, maxSkillLevel} as Hub} />, createState());
    const badges = screen.queryAllByTestId('levelImage');
    expect(badges.map(({props}) => props.accessibilityLabel)).toEqual(levels);
    expect(screen.queryAllByText('Skill level')).toHaveLength(levels.length ? 1 : 0);
  },
);
