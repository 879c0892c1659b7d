import {drawnArea} from './drawnArea';

/** Friends, games, missions and settings. */
export const people = drawnArea({
  pages: [
    ...(['Friends', 'FriendRequests', 'User', 'BlockedProfiles', 'Games', 'CurrentGame'] as const),
    ...(['Mission', 'Missions', 'Account', 'GameStats', 'SettingsNickname'] as const),
  ],
  presses: [
    ...['Accept', 'Decline', 'Add friend', 'Remove Friend', 'Unblock', 'Block', 'Confirm'],
    ...['Respond to friend request', 'Cancel request', 'Upgrade', 'Retry', 'Yes'],
  ],
  others: ['friends/ask', 'missions/', 'memberships/', 'game-accounts/'],
});
