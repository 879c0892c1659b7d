import {act, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {createChangeTracking} from '#/core/requests/changeTracking';
import zelvanApi from '#/core/rest/zelvanApi';
import {useJoinScreening} from '#/tournaments/data/screening/useJoinScreening';
import {
  championshipJoinedAction,
  championshipLeftAction,
} from '#/tournaments/data/subscriptions/events';
import {renderInApp} from '../../../../tests/renderInApp';
import {JoinScreeningInfo} from './JoinScreeningInfo';

function Screening() {
  useJoinScreening({championshipId: 'c'});
  return <JoinScreeningInfo championshipId="c" />;
}

test('requires all screening steps again after the player has left and rejoined', async () => {
  const progress = {screening_id: 'steps', user_id: 'me', completed: true};
  zelvanApi.setAdapter(async config => {
    return {data: {payload: {...progress}}, status: 200, statusText: '', headers: {}, config};
  });
  const cup = {id: 'c', status: 'join', screening: {id: 'steps', enabled: true}};
  const entry = (id: string) => ({id, championship: {id: 'c'}, roster: ['me'], team: {id: 't'}});
  const {store} = renderInApp(<Screening />, {
    state: {
      session: {guid: 'me'},
      championship: {entities: {c: cup}, requests: {}},
      championshipSubscriptions: {
        ...createChangeTracking(),
        entities: {a: entry('a')},
        requests: {},
      },
    } as unknown as Partial<RootState>,
  });
  await screen.findByText(/^You have completed the screening steps/);

  progress.completed = false;
  act(() => void store.dispatch(championshipLeftAction({entity: entry('a')})));
  act(() => void store.dispatch(championshipJoinedAction({entity: entry('b')})));
  await screen.findByText(/^You must complete a few more steps/);
});
