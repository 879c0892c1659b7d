/*
 * Checks what the reducer does with a stored membership when the same list request succeeds again.
 * The second response has the same key and arguments, and the membership is then looked up by its
 * generated ID. A payload without the membership removes it, while a missing payload leaves it in
 * place.
 */
import {generateChampionshipMembershipId, getUserChampionshipMemberships} from './requests';
import {championshipMemberships_next as reduce} from './slice';

const args = {userId: 'me', championshipStatus: 'inProgress', offset: 0, limit: 10} as const;
const membership = {user: {id: 'me'}, championship: {id: 'c'}, teamId: 't', ...args};
const {request, success} = getUserChampionshipMemberships;

test.each([
  [{items: []}, undefined],
  [{}, undefined],
  // A response without a payload, which a proxy may have sent instead of the service.
  [undefined, 't'],
])('after the response %j, the player’s team is %s', (response, teamId) => {
  const actions = [
    request('list', args),
    success('list', {items: [membership]} as never, args),
    request('list', args),
    success('list', response as never, args),
  ];
  // The inner call creates the initial state from which the four actions are replayed.
  const {entities} = actions.reduce(reduce, reduce(undefined, {type: ''}));
  expect(entities[generateChampionshipMembershipId('c', 'me')]?.teamId).toBe(teamId);
});
