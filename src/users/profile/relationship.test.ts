/*
 * Checks the menu actions for each kind of relationship, including their order.
 */
import {getProfileActions, type Relationship} from './relationship';

const stranger: Relationship = {
  isSelf: false,
  status: 'none',
  hasIncomingRequest: false,
  isBlocked: false,
};

test.each<[Partial<Relationship>, string[]]>([
  [{isSelf: true}, []],
  [{}, ['add_friend', 'block']],
  [{hasIncomingRequest: true}, ['accept_friendship', 'decline_friendship', 'block']],
  [{status: 'pending'}, ['block']],
  [{isBlocked: true}, ['add_friend', 'unblock']],
  [{status: 'friends'}, ['invite_team', 'remove_friend', 'message_friend']],
])('offers the right actions for the relationship %j', (facts, actions) => {
  // Each row overrides only some facts of `stranger`. The last action is added here because every
  // relationship offers it, even the player's own profile.
  expect(getProfileActions({...stranger, ...facts})).toEqual([...actions, 'connected_accounts']);
});
