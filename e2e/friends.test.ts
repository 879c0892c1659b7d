/*
 * Checks friendships, blocks and friend requests through the app's screens, and partly by reading
 * the sandbox's world directly. The first test runs two players' apps side by side, so that an
 * action in one has to appear in the other without a reload. The tests also change the world or
 * add faults behind the app to reach states that presses alone would not.
 */
import {getPlayerId} from '#sandbox/world/story';
import {openAppAs, openRoute, press, sandbox, see, seeButton, seeNoMore, tap} from './setup';

test('a player finds a friend, sends a request, and then removes, blocks and unblocks the friend', async () => {
  const [demo, lumen] = await Promise.all([openAppAs('demo'), openAppAs('lumen')]);
  // Playwright dismisses dialogs if nobody listens, which would cancel any action that asks for
  // confirmation.
  demo.on('dialog', dialog => dialog.accept());
  await openRoute(lumen, 'FriendRequests');
  await see(lumen, 'No results found');

  await openRoute(demo, 'SearchFriends');
  await demo.getByPlaceholder('Search').fill('lumen');
  await see(demo, 'Search Results');
  sandbox.control.addFault({
    // The app also reads the number of requests from this path.
    method: 'POST',
    path: '/friend-requests',
    status: 400,
    body: {errors: [{code: 'freq_br2'}]},
  });
  // Begin to wait before the press, because the message disappears after a few seconds.
  await Promise.all([see(demo, 'Friends limit reached'), press(demo, 'Add friend')]);
  // The fault was used up by the first request, so the same button now succeeds.
  await press(demo, 'Add friend');
  await seeButton(demo, 'Request sent');
  await tap(demo, 'lumen');
  await seeButton(demo, 'Friend request pending');

  await press(lumen, 'Accept, demo');
  await see(lumen, 'No results found');
  await seeButton(demo, 'Send Message');
  await openRoute(lumen, 'Friends');
  await lumen.getByTestId('friendItem').filter({hasText: 'demo', visible: true}).waitFor();
  await see(lumen, /^online/i);

  const chooseAction = async (action: string) => {
    await demo.getByTestId('ProfileActionSheet').click();
    await press(demo, action);
    // Wait until the sheet is gone, because the next action has to open it anew.
    await seeNoMore(demo, 'Connected Accounts');
  };
  await chooseAction('Remove Friend');
  await seeButton(demo, 'Follow');
  await chooseAction('Block lumen');
  await see(demo, 'You blocked lumen');
  expect(sandbox.world.blocks.getBlocks(getPlayerId('demo'))[0]?.type).toBe('social');
  await seeNoMore(demo, 'Posts');
  await press(demo, 'Unblock');
  await see(demo, 'Posts');
  expect(sandbox.world.blocks.isBlockedEitherWay(getPlayerId('demo'), getPlayerId('lumen'))).toBe(
    false,
  );
});

test('the next pages of blocked players are complete after a player was unblocked', async () => {
  const demo = await openAppAs('demo');
  demo.on('dialog', dialog => dialog.accept());
  // The low window keeps the later pages from loading before the unblocking. If pages are counted
  // by offset, removing one of the first 20 players moves the 21st to place 20, and a request from
  // offset 20 would skip that player.
  await demo.setViewportSize({width: 390, height: 400});
  // Read before the unblocking, so the first entry is the player whose button is pressed. This
  // relies on the app listing the players in the same order.
  const blocked = sandbox.world.blocks
    .getBlocks(getPlayerId('demo'))
    .map(({blocked}) => sandbox.world.getPlayer(blocked.id).nickname);
  await openRoute(demo, 'BlockedProfiles');
  await demo.getByRole('button', {name: 'Unblock'}).first().click();
  await seeNoMore(demo, blocked[0] ?? '');
  await demo.setViewportSize({width: 390, height: 2400});
  for (const nickname of blocked.slice(1)) await see(demo, nickname);
});

test('friend requests that were withdrawn no longer count after a look at the empty list', async () => {
  const demo = await openAppAs('demo');
  await openRoute(demo, 'Friends');
  await see(demo, 'Friend requests');
  sandbox.world.demoPlayer.pending_friend_requests = [];
  await tap(demo, 'Friend requests');
  await see(demo, 'No results found');
  await press(demo, 'Back');
  // Wait for the friends list first, because the entry is also absent while the empty list is
  // still shown.
  await see(demo, /^online/i);
  await seeNoMore(demo, 'Friend requests');
});
