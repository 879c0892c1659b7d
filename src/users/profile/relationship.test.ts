import {chooseProfileActions, type Relationship} from './relationship';

const stranger: Relationship = {isSelf: false, status: 'none', hasAsked: false, isBlocked: false};

test.each<[Partial<Relationship>, string[]]>([
  [{isSelf: true}, []],
  [{}, ['add_friend', 'block']],
  [{hasAsked: true}, ['accept_friendship', 'decline_friendship', 'block']],
  [{status: 'pending'}, ['block']],
  [{isBlocked: true}, ['add_friend', 'unblock']],
  [{status: 'friends'}, ['invite_team', 'remove_friend', 'message_friend']],
])('the sheet of a profile with %j', (facts, actions) => {
  expect(chooseProfileActions({...stranger, ...facts})).toEqual([...actions, 'connected_accounts']);
});
