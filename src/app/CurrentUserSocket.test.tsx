/*
 * Renders a subscriber with two events in a small store. The store's reducer records the subscribe
 * and unsubscribe actions, so the test can compare them as text after each change of user.
 */
import {configureStore, type UnknownAction} from '@reduxjs/toolkit';
import {act, render} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {getHubUserLeftEvent, getMatchStateUpdated} from '#/auth/realtime/privateUserChannel';
import {createSocketAction, type SocketAction} from '#/auth/realtime/socketActions';
import {createUserEventSubscriber} from './CurrentUserSocket';

test('subscribes to events of the signed-in user only, in the given order', () => {
  const Followers = createUserEventSubscriber([
    createSocketAction('userMatches', 'userMatchesUpdated', getMatchStateUpdated),
    createSocketAction('hubMemberships_next', 'getHubUserLeft', getHubUserLeftEvent),
  ]);
  const seen: string[] = [];
  const subscribers = new Set<string>();
  const store = configureStore({
    reducer: (state: object = {session: null}, action: UnknownAction) => {
      if (action.type === 'session') return {session: action.payload};
      // Socket actions are only recorded. Returning the same state keeps them from causing another
      // render.
      if (action.meta) {
        const {socket, userId} = (action as SocketAction).meta;
        subscribers.add(socket.id);
        seen.push(`${socket.subscribe ? 'on' : 'off'} ${userId} ${socket.event}`);
      }
      return state;
    },
  });
  const signIn = (guid?: string) => {
    // Empties the array in place, so each result holds only the actions of the latest sign-in or
    // sign-out.
    seen.length = 0;
    act(() => void store.dispatch({type: 'session', payload: guid ? {guid} : null}));
    return seen;
  };

  render(
    <Provider store={store}>
      <Followers />
    </Provider>,
  );
  expect(seen).toEqual([]);
  expect(signIn('a')).toEqual(['on a match_status_update', 'on a hub_left']);
  expect(subscribers.size).toBe(2);
  // The order of actions during a change of user isn't checked, so this sorts a copy.
  expect([...signIn('b')].sort()).toEqual([
    'off a hub_left',
    'off a match_status_update',
    'on b hub_left',
    'on b match_status_update',
  ]);
  expect(signIn()).toEqual(['off b match_status_update', 'off b hub_left']);
});
