/*
 * Renders the table and the podium place together, against an adapter that holds every response
 * until the test releases it. This makes the moment between a request and its response visible,
 * when the old table is still in the store.
 */
import {act, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {championshipUpdated} from '#/tournaments/data/championship/events';
import {renderInApp} from '../../../../tests/renderInApp';
import {useRankings} from '../results/useRankings';
import {usePodiumPlace} from './usePodiumPlace';

test('congratulates the user on their final place, not on a cached earlier place', async () => {
  let position = 1;
  const pendingResponses: (() => void)[] = [];
  zelvanApi.setAdapter(async config => {
    await new Promise<void>(resolve => pendingResponses.push(resolve));
    // The user belongs to this roster. The position is read when a response is released, so
    // changing the variable beforehand changes the answer.
    const ranking = {id: 'r', position, placement: {roster_ids: ['me']}};
    const table = {leaderboard: {id: 'l', group: 1}, rankings: [ranking]};
    const isTable = config.url?.endsWith('/l');
    const payload = isTable ? table : config.url?.includes('ranking') ? [table] : [];
    return {data: {payload}, status: 200, statusText: '', headers: {}, config};
  });
  const sendResponses = async () => {
    // One round isn't enough, because a response can lead to another request, as the list of
    // leaderboards does for the table.
    for (let turn = 0; turn < 5; turn++)
      await act(async () => {
        // Emptying the list first leaves requests sent from now on for the next turn.
        for (const release of pendingResponses.splice(0)) release();
        await new Promise(resolve => setTimeout(resolve));
      });
  };
  function Places() {
    const {rankings} = useRankings({championshipId: 'c', isShown: true});
    const {place} = usePodiumPlace({championshipId: 'c'});
    return <Text>{`${rankings?.[0]?.position} now, ${place} in the end`}</Text>;
  }
  const cup = {id: 'c', type: 'swiss', registrationMode: 'EASY_JOIN', status: 'started'};
  const {store} = renderInApp(<Places />, {
    state: {
      session: {guid: 'me'},
      championship: {
        entities: {c: cup},
      },
      featureFlagsNext: {entities: {END_OF_TOURNAMENT_SCREEN: {}}},
    } as unknown as Partial<RootState>,
  });
  await sendResponses();
  expect(screen.getByText('1 now, undefined in the end')).toBeOnTheScreen();

  const sendStatus = (status: string) =>
    act(
      () =>
        void store.dispatch({
          type: championshipUpdated.dataActionType,
          payload: {entity: {id: 'c', status}},
        }),
    );
  position = 5;
  sendStatus('finished');
  // The old table still says 1, which would be a podium place, but no response has arrived since
  // the finish.
  expect(screen.getByText('1 now, undefined in the end')).toBeOnTheScreen();
  await sendResponses();
  expect(screen.getByText('5 now, undefined in the end')).toBeOnTheScreen();

  // Leaving the finished status discards the earlier fetch, so the second finish waits for its own
  // responses.
  position = 2;
  sendStatus('started');
  sendStatus('finished');
  await sendResponses();
  expect(screen.getByText('2 now, 2 in the end')).toBeOnTheScreen();
});
