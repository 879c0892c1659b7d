/*
 * Checks that a stack opens a fresh route instead of moving a covered one to the front. Both
 * actions run against the same three routes, with the real `StackRouter` supplying the behavior
 * that the tested function wraps.
 */
import {CommonActions, StackActions, StackRouter} from '@react-navigation/native';
import {returnToOpenRoutes} from './returnToOpenRoutes';

const stack = StackRouter({});
const {getStateForAction = stack.getStateForAction} = returnToOpenRoutes(stack);
const getId = ({params}: {params?: object}) => JSON.stringify(params);
const options = {routeNames: ['Post', 'User'], routeParamList: {}, routeGetIdList: {Post: getId}};
const post = {id: 'p'};

test.each([
  ['`push`', StackActions.push('Post', post)],
  ['`navigate` with `pop: false`', CommonActions.navigate('Post', post, {pop: false})],
])('%s replaces a covered route with a new one', (_, action) => {
  const routes = [
    {key: 'tabs', name: 'User'},
    {key: 'post', name: 'Post', params: post, state: {routes: [{name: 'User'}]}},
    {key: 'author', name: 'User'},
  ];
  const state = {...stack.getInitialState(options), routes, index: 2};
  const nextState = getStateForAction(state, action, options);
  expect(nextState).toMatchObject({
    index: 2,
    routes: [{key: 'tabs'}, {key: 'author'}, {name: 'Post', params: post}],
  });
  // A moved route would keep its key and its nested state, so the new route must have neither.
  expect(nextState?.routes[2]).not.toMatchObject({key: 'post'});
  expect(nextState?.routes[2]).not.toHaveProperty('state');
});
