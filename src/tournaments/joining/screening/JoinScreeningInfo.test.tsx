/*
 * Renders the screening panel in an app with a faked API and follows it through store events. The
 * first test checks that leaving and rejoining drops the completed state, the second that progress
 * turning incomplete loads the steps again. Both change the data only after the success text has
 * appeared, so the first load cannot hide the effect.
 */
import {act, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {screeningProgressUpdated} from '#/tournaments/data/screening/events';
import {useJoinScreening} from '#/tournaments/data/screening/useJoinScreening';
import {
  championshipJoinedAction,
  championshipLeftAction,
} from '#/tournaments/data/subscriptions/events';
import {renderInApp} from '../../../../tests/renderInApp';
import {JoinScreeningInfo} from './JoinScreeningInfo';

/**
 * Runs the loading hook beside the panel, so that requests are made and their results shown in one
 * tree.
 */
function Screening() {
  useJoinScreening({championshipId: 'c'});
  return <JoinScreeningInfo championshipId="c" />;
}

/**
 * The roster holds the session user's guid, which makes this the user's own entry.
 */
const createEntry = (id: string) => ({
  id,
  championship: {id: 'c'},
  roster: ['me'],
  team: {id: 't'},
});

/** Shows the screening of a player who has joined. All requests return `progress`. */
function openScreening(progress: object) {
  // Kept in request order, so that a test can count how often one address was asked for.
  const requestedUrls: (string | undefined)[] = [];
  zelvanApi.setAdapter(async config => {
    requestedUrls.push(config.url);
    // Copies the object on each request, so a later change to it affects new answers but not data
    // already handed out.
    return {data: {payload: {...progress}}, status: 200, statusText: '', headers: {}, config};
  });
  const cup = {id: 'c', status: 'join', screening: {id: 'steps', enabled: true}};
  const {store} = renderInApp(<Screening />, {
    state: {
      session: {guid: 'me'},
      championship: {entities: {c: cup}},
      championshipSubscriptions: {
        entities: {a: createEntry('a')},
      },
    } as unknown as Partial<RootState>,
  });
  // Counts only requests whose address is exactly the screening id, so progress requests do not
  // add to it.
  return {store, countStepRequests: () => requestedUrls.filter(url => url === 'steps').length};
}

test('requires all screening steps again after the player has left and rejoined', async () => {
  const progress = {screening_id: 'steps', user_id: 'me', completed: true};
  const {store} = openScreening(progress);
  await screen.findByText(/^You have completed the screening steps/);

  // Must change before the events, because a request they trigger reads the value at that moment.
  progress.completed = false;
  act(() => void store.dispatch(championshipLeftAction({entity: createEntry('a')})));
  act(() => void store.dispatch(championshipJoinedAction({entity: createEntry('b')})));
  await screen.findByText(/^You must complete a few more steps/);
});

test('refetches the steps if the player’s progress is no longer complete', async () => {
  const progress = {screening_id: 'steps', user_id: 'me', completed: true, steps: []};
  const {store, countStepRequests} = openScreening(progress);
  await screen.findByText(/^You have completed the screening steps/);
  expect(countStepRequests()).toBe(1);
  const {dataActionType: type} = screeningProgressUpdated;
  // Going from complete to incomplete adds a second request; going back to complete adds none, so
  // the count stays at 2.
  for (const [completed, requestCount] of [
    [false, 2],
    [true, 2],
  ] as const) {
    await act(async () => void store.dispatch({type, payload: {...progress, completed}}));
    expect(countStepRequests()).toBe(requestCount);
  }
});
