/*
 * Checks how invitations to teams and hubs are accepted, refused and retried in a browser page
 * that talks to the sandbox. Each test prepares players and invitations directly in
 * `sandbox.world`, drives the page through its texts and buttons, and in part compares the outcome
 * with the world again. Trouble comes from two sides: `control.addFault` makes the sandbox answer
 * late or with an error, while `page.route` cuts requests or loses responses in the browser. A
 * fault or route must be in place before the press that should meet it.
 */
import {GAMES, getPlayerId, HUBS, TOURNAMENTS} from '#sandbox/world/story';
import {pause} from '../tests/pause';
import {dispatchWindowEvent} from './expectedScreens';
import {
  loseResponse,
  openApp,
  openAppAs,
  openRoute,
  press,
  SANDBOX,
  sandbox,
  see,
  seeButton,
  seeNoMore,
  signIn,
} from './setup';

test('an invitation works after signing in, and invalid invitations show the reason', async () => {
  const {world, control} = sandbox;
  const {id, name} = TOURNAMENTS.nightOpen;
  const {entries} = world.tournaments.get(id);
  // The captain joins the tournament only if they have no entry yet, so the helper can be called
  // twice for Anouk without entering her a second time.
  const createInviteCode = (nickname: string) => {
    const captain = world.getPlayerByNickname(nickname);
    if (!entries.findByPlayer(captain.id)) entries.join(captain, captain.id);
    return world.invitations.create(captain, {entity_type: 'championship', entity_id: id}).code;
  };
  // The page is opened signed out, so the invitation has to be readable first and still be there
  // after the login.
  const page = await openApp(`/?link=${SANDBOX}/en/inv/${createInviteCode('Anouk')}`);
  const openInvitation = (inviteCode: string) => openRoute(page, 'AcceptInvite', {inviteCode});
  await see(page, 'Anouk has invited you to join');
  await see(page, name);
  await signIn(page);
  // The invitation is accepted on the server, but the response is lost.
  await page.route('**/invitations/v1/invite/*', route =>
    route.request().method() === 'POST' ? loseResponse(route) : route.continue(),
  );
  // The route lets other methods through and loses only the answer to the POST. The app has to
  // find out by other means that the player is in the team.
  await press(page, 'Accept');
  await see(page, 'Successfully joined team');
  // `toBe` compares identity: both players must be found in the very same entry, not in two that
  // look alike.
  expect(entries.findByPlayer(getPlayerId('demo'))).toBe(
    entries.findByPlayer(getPlayerId('Anouk')),
  );

  await page.unrouteAll();

  // An invitation to the player's own team opens the team directly.
  control.addFault({path: `/championships/v1/championship/${id}/subscription/user`, delay: 1000});
  await openInvitation(createInviteCode('Anouk'));
  // The one-second delay of the team lookup keeps the invitation on screen long enough to be seen
  // before the app moves on to the team.
  await see(page, 'Ignore');
  await seeNoMore(page, 'Ignore');

  // The player is in Anouk's team by now, so Jun's invitation first offers to leave it.
  const otherCode = createInviteCode('Jun');
  await openInvitation(otherCode);
  await press(page, 'Leave team');
  await see(page, /will remove you from/);
  await press(page, 'Leave team');
  await seeNoMore(page, 'You’re already in a team');
  // The path contains Jun's code, so this refusal is tied to that one invitation.
  control.addFault({
    path: `/invitations/v1/invite/${otherCode}`,
    status: 400,
    body: {payload: {errors: [{code: 'invitations_br5'}]}},
  });
  await press(page, 'Accept');
  await see(page, 'Join the PUBG Mobile Discord community');
  await press(page, 'Rejoin Tournament');
  await seeNoMore(page, 'Jun has invited you to join');
  expect(entries.findByPlayer(getPlayerId('demo'))).toBeDefined();

  // Loading fails first with an aborted request and then because the browser is offline, and each
  // cause has its own message.
  await page.route('**/invite/inner-circle', route => route.abort());
  await openInvitation('inner-circle');
  await see(page, /went wrong/);
  await page.context().setOffline(true);
  await see(page, /currently offline/);
  // The route goes while the page is still offline. If it were still there on reconnecting, the
  // invitation could not load by itself, and nothing is pressed here to retry.
  await page.unrouteAll();
  await page.context().setOffline(false);
  await seeButton(page, 'Join hub');
  // The same address pattern serves for loading and for joining, so the route is set again only
  // after the button has appeared. Now it is the joining that fails.
  await page.route('**/invite/inner-circle', route => route.abort());
  await press(page, 'Join hub');
  await see(page, /went wrong/);
  await page.unrouteAll();
  await press(page, 'Join hub');
  await see(page, 'Successfully joined hub');
  expect(world.hubs.get(HUBS.innerCircle.id).members.has(getPlayerId('demo'))).toBe(true);

  // An invitation to a hub that the player has joined opens the hub directly.
  await openInvitation('inner-circle');
  await seeNoMore(page, 'Ignore');

  // This invitation loads like a valid one, and the reason for the refusal appears only after the
  // attempt to join.
  await openInvitation('expired');
  await press(page, 'Join hub');
  await see(page, 'This invitation has expired');
  await press(page, 'Ignore');
  await seeNoMore(page, 'Oona has invited you to join');
});

test('a failed invitation is not shown as accepted if the player is in another team', async () => {
  const {world, control} = sandbox;
  const {id} = TOURNAMENTS.nightOpen;
  const {entries} = world.tournaments.get(id);
  const [captain, player] = [
    world.getPlayerByNickname('Ostrava'),
    world.getPlayerByNickname('Mirelle'),
  ];
  // Both enter as their own captain, which puts them in two different teams.
  for (const entrant of [captain, player])
    if (!entries.findByPlayer(entrant.id)) entries.join(entrant, entrant.id);
  const invitation = {entity_type: 'championship', entity_id: id} as const;
  const {code} = world.invitations.create(captain, invitation);

  const page = await openAppAs('Mirelle');
  // With the lookup cut, the app can't learn yet that Mirelle has a team, so it offers Accept.
  await page.route(/\/subscription\/user\//, route => route.abort());
  await openRoute(page, 'AcceptInvite', {inviteCode: code});
  await see(page, 'Ostrava has invited you to join');
  control.addFault({method: 'POST', path: '/invitations/v1/invite', status: 500});
  const accept = page.getByRole('button', {name: 'Accept'});
  await accept.waitFor();
  // From here the lookup works again. After the failed POST the app can find Mirelle's own team,
  // and must not take it for the team she was invited to.
  await page.unrouteAll();
  await accept.click();
  await see(page, /went wrong/);
  await see(page, 'Ostrava has invited you to join');
});

test('a player sees that they have joined, even if the first response was lost and a retry fails', async () => {
  const {world, control} = sandbox;
  const {id} = TOURNAMENTS.nightOpen;
  const {entries} = world.tournaments.get(id);
  const captain = world.getPlayerByNickname('Ostrava');
  if (!entries.findByPlayer(captain.id)) entries.join(captain, captain.id);
  const invitation = {entity_type: 'championship', entity_id: id} as const;
  const {code} = world.invitations.create(captain, invitation);

  const page = await openAppAs('Tarkin_9');
  await openRoute(page, 'AcceptInvite', {inviteCode: code});
  await seeButton(page, 'Accept');
  // The app could learn of the success from the lookup, the response or a push from the server.
  // All three are cut, so the first attempt has to look like a failure although the server has
  // accepted it.
  await page.route(/\/subscription\/user\//, route => route.abort());
  await page.route('**/invitations/v1/invite/*', loseResponse);
  const pushes = jest.spyOn(world, 'emitToPlayer').mockReturnValue(undefined);
  await press(page, 'Accept');
  await see(page, /went wrong/);
  // Pushes and lookups work again before the retry. The retry itself is refused, so the success
  // message must rest on the team that the player already has.
  pushes.mockRestore();
  await page.unrouteAll();
  control.addFault({
    method: 'POST',
    path: '/invitations/v1/invite',
    status: 400,
    body: {payload: {errors: [{code: 'invitations_br5'}]}},
  });
  await press(page, 'Accept');
  await see(page, 'Successfully joined team');
});

test('a late response does not close the chat that the player has opened in the meantime', async () => {
  const {world, control} = sandbox;
  world.getPlayerByNickname('Jun').email_verified = true;
  const page = await openAppAs('Jun');
  const composer = page.getByPlaceholder('Message Mirelle');
  // Opens a chat above the current screen, types, and checks that the text is still there half a
  // second after the response. The promise has to be created by the caller, so that waiting for
  // the response begins before the chat is opened.
  const chatUntilResponse = async (response: Promise<unknown>) => {
    const data = {user_id: getPlayerId('Mirelle')};
    await dispatchWindowEvent(page, 'tappednotification', {category: 'user_message_sent', data});
    await composer.fill('On my way');
    await response;
    await pause(500);
    expect(await composer.inputValue()).toBe('On my way');
    await press(page, 'Back');
  };
  await openRoute(page, 'AcceptInvite', {inviteCode: 'inner-circle'});
  await seeButton(page, 'Join hub');
  // Three seconds leave time to open the chat and type before the response arrives.
  control.addFault({method: 'POST', path: '/invitations/v1/invite', delay: 3000});
  await press(page, 'Join hub');
  await chatUntilResponse(see(page, 'Successfully joined hub'));
  await page.getByTestId('hub').waitFor();

  await openRoute(page, 'CreateTeam', {selectedGame: GAMES.siege.id});
  await page.getByLabel('Name', {exact: true}).fill('Late Shift');
  await page.getByLabel('Tag', {exact: true}).fill('LATE');
  control.addFault({method: 'POST', path: '/teams/v1/teams', delay: 3000});
  // Waiting starts before the press, so the response can't be missed. The method is checked too,
  // because reading teams may use the same address.
  const createResponse = page.waitForResponse(
    response => response.request().method() === 'POST' && response.url().endsWith('/teams'),
  );
  await press(page, 'Create');
  await chatUntilResponse(createResponse);
  await seeButton(page, 'Invite players');
});
