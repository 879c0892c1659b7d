/*
 * Renders the voting list with a real store and checks when a captain can cast a vote. The first
 * test replaces the API's adapter, so that it decides whether votes fail and whether a refetch
 * ever ends. The second sends no votes and puts each turn into the store directly, with fake
 * timers to control how long the button stays blocked. In both, "me" leads faction1, whose turn it
 * is.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import {AxiosError} from 'axios';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import {matchDemocracyUpdated} from '#/matchmaking/data/votes/events';
import {getMatchDemocracy, voteMatchDemocracy} from '#/matchmaking/data/votes/requests';
import type {MatchDemocracy} from '#/matchmaking/data/votes/types';
import Button from '#/ui/buttons/Button';
import {renderInApp} from '../../../tests/renderInApp';
import {Democracy} from './Democracy';

const MATCH = {matchId: 'm'};
const withDune = (status: 'open' | 'drop'): MatchDemocracy => ({
  match_id: 'm',
  conditions: {ticket: 0, round: 1, action: 'drop', turn_to_vote: 'faction1'},
  tickets: [
    {
      entity_type: 'map',
      entities: [
        {status, properties: {name: 'Dune'}},
        {status: 'open', properties: {name: 'Lake'}},
      ],
    },
  ],
  voters: {faction1: ['me'], faction2: ['you']},
});

test('keeps the button busy until a cast vote is visible, and allows a retry after a failure', async () => {
  const team = (leader: string) => ({leader, roster: [{id: leader}]});
  const match = {id: 'm', state: 'VOTING', teams: {faction1: team('me'), faction2: team('you')}};
  const state = {
    session: {guid: 'me'},
    matches: {entities: {m: match}},
  } as unknown as Partial<RootState>;
  // Collects the index of the candidate in each vote that reaches the API, including refused ones.
  const cast: number[] = [];
  let isRefused = true;
  zelvanApi.setAdapter(async config => {
    const response = {
      data: {payload: withDune('open')},
      status: 200,
      statusText: '',
      headers: {},
      config,
    };
    // Once votes are accepted, a refetch never finishes. This holds the component in the state
    // between a successful vote and the new status.
    if (config.method === 'get') return isRefused ? response : new Promise(() => {});
    cast.push(JSON.parse(config.data).entity);
    if (isRefused) throw new AxiosError('', '', config, {}, {...response, status: 400});
    return response;
  });
  // Uses real timers to give pending requests and the updates they cause time to finish.
  const settle = () => act(() => new Promise(resolve => setTimeout(resolve, 20)));
  const {store} = renderInApp(<Democracy matchId="m" />, {state});
  await settle();
  const button = () => screen.getByLabelText('Drop, Dune');
  fireEvent.press(button());
  await settle();
  // The refused vote left the candidate open, so the captain must be able to press again.
  expect(button()).toBeEnabled();

  isRefused = false;
  fireEvent.press(button());
  await settle();
  // The refetch is started explicitly and stays pending, while the stored status of Dune is still
  // "open".
  await act(async () => void store.dispatch(getMatchDemocracy(MATCH, {forceNew: true})));
  expect(button()).toBeBusy();

  // An event with the next turn arrives while the refetch is pending, in the same round.
  const type = matchDemocracyUpdated.dataActionType;
  // Dune's new status ends the wait for the vote, even though the refetch is still pending.
  // Otherwise the press on Lake would be ignored.
  act(() => void store.dispatch({type, payload: {entity: withDune('drop')}}));
  expect(screen.getByText('Dropped')).toBeOnTheScreen();
  fireEvent.press(screen.getByLabelText('Drop, Lake'));
  await settle();
  // Dune was refused once and then accepted, and Lake followed: 0, 0, 1.
  expect(cast).toEqual([0, 0, 1]);
});

test('ignores a press on "Drop" that arrives when the button has just changed to "Pick"', () => {
  jest.useFakeTimers();
  const team = (leader: string) => ({leader, roster: [{id: leader}]});
  const match = {id: 'm', state: 'VOTING', teams: {faction1: team('me'), faction2: team('you')}};
  const {store, actions} = renderInApp(<Democracy matchId="m" />, {
    state: {
      session: {guid: 'me'},
      matches: {entities: {m: match}},
    } as unknown as Partial<RootState>,
  });
  // Stores a vote in which both maps are open, so only the action and the round differ between the
  // steps.
  const show = (action: 'drop' | 'pick', round: number) => {
    const vote = withDune('open');
    const conditions = {...vote.conditions, action, round} as MatchDemocracy['conditions'];
    act(() => void store.dispatch(getMatchDemocracy.success('v', {...vote, conditions}, MATCH)));
  };
  // Matches the end of the label, because its start changes from "Drop" to "Pick".
  const button = () => screen.getByLabelText(/, Lake$/);
  show('drop', 1);
  expect(button()).toBeEnabled();
  // The action is still "drop", so the button must stay enabled.
  show('drop', 2);
  expect(button()).toBeEnabled();

  show('pick', 3);
  // A normal test press would not get through to a disabled button, so the handler of the last
  // button, which is Lake's, is called directly.
  expect(button()).toBeDisabled();
  // Phones also report a press that began before the button was disabled.
  act(() => screen.UNSAFE_getAllByType(Button).at(-1)?.props.onPress());
  expect(actions.some(({type}) => type === voteMatchDemocracy.request.type)).toBe(false);
  // The block is temporary: after 700 ms the captain can pick.
  act(() => jest.advanceTimersByTime(700));
  expect(button()).toBeEnabled();
  jest.useRealTimers();
});
