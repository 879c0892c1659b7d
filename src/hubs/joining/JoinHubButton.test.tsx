/*
 * Tests when linking a game leads to joining the hub. Each case renders the button for a player
 * without the hub's game, then links the game through the store and looks for a join request.
 */
import {type NavigationProp, StackActions, useNavigation} from '@react-navigation/native';
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {setGames} from '#/auth/session/actions';
import zelvanApi from '#/core/rest/zelvanApi';
import {joinHub} from '#/hubs/data/memberships/requests';
import {renderInApp} from '../../../tests/renderInApp';
import {JoinHubButton} from './JoinHubButton';

// Requests never finish, so no response can change the prepared state.
zelvanApi.setAdapter(() => new Promise(() => {}));

test.each([
  ['joins the hub after its game was linked by pressing the button', true, false, true],
  ['does not join if the game was linked elsewhere', false, false, false],
  ['does not join if the player has opened another screen after the press', true, true, false],
])('%s', async (_, isPressed, isScreenOpened, isJoined) => {
  // Captured while rendering, so that the test can navigate from outside the screen.
  let navigation: NavigationProp<ReactNavigation.RootParamList> | undefined;
  function Screen() {
    navigation = useNavigation();
    return <JoinHubButton hubId="h" />;
  }
  // The hub is already loaded and its game "g" isn't linked, so the button starts with false
  // instead of undefined.
  const state = {
    session: {guid: 'me', games: {other: {}}},
    hubs: {entities: {h: {guid: 'h', game: 'g'}}, requests: {}},
    accountIntegration: {
      entity: {games: {g: {id: 'g', platforms: ['steam']}}, platforms: {}, tokenExpired: {}},
      requests: {},
    },
  } as unknown as Partial<RootState>;
  const {store, actions} = renderInApp(<Screen />, {state});
  if (isPressed) fireEvent.press(screen.getByText('Join hub'));
  if (isScreenOpened) {
    // Separate `act` calls let the button notice the lost focus before the player returns.
    await act(async () => navigation?.dispatch(StackActions.push('Test')));
    await act(async () => navigation?.goBack());
  }
  // Adding "g" completes the change from not linked to linked.
  await act(async () => void store.dispatch(setGames({other: {}, g: {}})));
  expect(actions.some(({type}) => type === joinHub.request.type)).toBe(isJoined);
});
