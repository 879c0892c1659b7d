/*
 * Runs account, team, tournament and monetization requests against a shared HTTP client whose
 * adapter loses the first response and refuses whatever follows with a 403. A call that silently
 * sent its request again would end in that 403 and count as a client error, although the first
 * attempt may already have taken effect on the server. The test therefore expects one outcome from
 * each table row: the request was sent, and its failure is not a client error.
 */
import {AxiosError} from 'axios';
import {submitNewPassword, updatePassword} from '#/auth/account/api';
import {isClientError} from '#/core/rest/errors';
import zelvanApi from '#/core/rest/zelvanApi';
import {ignoreUserInvite} from '#/hubs/data/hub/api';
import {extendGift, updateNicknameViaBenefit} from '#/missions/data/monetization/api';
import {acceptInviteV2, updateMemberRole} from '#/teams/data/api';
import {TeamRole} from '#/teams/data/types';
import {championshipApi} from '#/tournaments/data/championship/api';
import {subscriptionApi} from '#/tournaments/data/subscriptions/api';
import {acceptFriendRequests} from '#/users/data/friendRequests/api';
import {deleteUserV2, updateEmail} from '#/users/data/user/api';

const member = {id: 't', userId: 'u'};
const password = 'p';

test.each<[string, () => Promise<unknown>]>([
  ['joins a team', () => acceptInviteV2(member)],
  [
    'makes somebody else the leader',
    () => updateMemberRole({...member, params: {role: TeamRole.Leader}}),
  ],
  ['makes somebody else the captain', () => subscriptionApi.changeCaptain('c', 't', 'u')],
  [
    'saves a lineup with another captain',
    () => subscriptionApi.updateSubscription('c', 't', {leader: 'u'}),
  ],
  ['ignores an invitation to a hub', () => ignoreUserInvite({hubId: 'h', userId: 'u'})],
  [
    'ignores an invitation to a tournament',
    () => championshipApi.ignoreChampionshipInvite({championshipId: 'c', userId: 'u'}),
  ],
  ['accepts a friend request', () => acceptFriendRequests({userId: 'u', requestIds: ['f']})],
  [
    'changes the e-mail address',
    () => updateEmail({userId: 'u', email: 'e', confirmEmail: 'e', password}),
  ],
  [
    'changes the password',
    () =>
      updatePassword({
        userId: 'u',
        oldPassword: password,
        newPassword: 'n',
        newPasswordConfirm: 'n',
      }),
  ],
  ['resets the password with a code', () => submitNewPassword({code: '1', password})],
  ['uses a nickname change', () => updateNicknameViaBenefit({nickname: 'n'})],
  ['extends a gift', () => extendGift({productId: 'p', userId: 'u'})],
  ['deletes the account', () => deleteUserV2({userId: 'u', password})],
])('reports a lost response as a network error when a player %s', async (_, send) => {
  // Created anew for each case, so the first request of every case is the one that gets lost.
  let isDone = false;
  // The client is shared between the cases, so each one replaces the adapter that the previous
  // case left behind.
  zelvanApi.setAdapter(async config => {
    const response = {status: 403, data: {}, statusText: '', headers: {}, config};
    // A repeated request lands here. The error carries a response with status 403, unlike the
    // network error below, which has none.
    if (isDone) throw new AxiosError('Refused', 'ERR_BAD_REQUEST', config, {}, response);
    isDone = true;
    throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config, {});
  });
  // Turns a rejection into a value, so that the error can be inspected instead of ending the test.
  const failure = await send().catch(error => error);
  // The first value proves that the call reached the adapter. Without it, a call that failed
  // before sending anything would also pass.
  expect([isDone, isClientError(failure)]).toEqual([true, false]);
});
