/*
 * Visits the screens about friends, blocked profiles, connected accounts, organizers and users.
 * The user screen opens by id or by nickname, and its visits cover a friend, a player whose friend
 * request awaits a response, and a profile without posts.
 */
import {getPlayerId, ORGANIZERS} from '#sandbox/world/story';
import type {Visits} from '../visit';

export const visits: Visits = {
  BlockedProfiles: {shows: 'Unblock'},
  ConnectedAccounts: {
    params: () => ({id: getPlayerId('lumen')}),
    shows: 'No connected accounts yet',
  },
  FriendRequests: {shows: 'Anouk'},
  Friends: {shows: 'Mirelle'},
  Games: {shows: 'Games'},
  Organizer: {params: () => ({id: ORGANIZERS.northwind.id}), shows: /followers?$/},
  SearchFriends: {shows: 'Add friend'},
  User: [
    {
      params: () => ({id: getPlayerId('Mirelle')}),
      shows: 'Send Message',
      presses: [
        ['More', 'Remove Friend'],
        ['Connected Accounts', 'Steam'],
      ],
    },
    {params: () => ({nickname: 'Anouk'}), shows: 'Respond to friend request'},
    {params: () => ({nickname: 'newcomer'}), shows: 'No posts yet'},
  ],
};
