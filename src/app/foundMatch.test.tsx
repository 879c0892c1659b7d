/*
 * Runs the real navigator, store and notification sagas, and checks which screen is in front and
 * what is announced while matches are found, accepted, started and cancelled. `startApp` signs in
 * the player "me" with the check-in of match "a" already open, so the tests begin from there, and
 * many first close or cancel that match. The helpers it returns put realtime events into the
 * store, and the navigator reacts to them. The platform mocks share `mockSystem` with `startApp`,
 * which must fill it before the app subscribes. A test ends with `close`, which unmounts the app
 * and ends its waiting sagas.
 */
import {BottomSheetModalProvider} from '@gorhom/bottom-sheet';
import {act, fireEvent, render, screen, waitFor} from '@testing-library/react-native';
import {AccessibilityInfo, BackHandler} from 'react-native';
import {Provider} from 'react-redux';
import {authSuccess, unauth} from '#/auth/tokens/actions';
import {setIsAppInitialized} from '#/core/device/init';
import zelvanApi from '#/core/rest/zelvanApi';
import {LocaleProvider} from '#/l10n/LocaleProvider';
import {matchApi} from '#/matchmaking/data/match/api';
import {userMatchCheckinUpdated} from '#/matchmaking/data/match/events';
import {userQueueSubscribed, userQueueUnsubscribed} from '#/matchmaking/data/queues/events';
import {userMatchesUpdated} from '#/matchmaking/data/userMatches/events';
import {getUserMatches} from '#/matchmaking/data/userMatches/requests';
import {FoundMatchOpener} from '#/matchmaking/queueBar/FoundMatchOpener';
import {MatchAnnouncer} from '#/matchmaking/queueBar/MatchAnnouncer';
import {DynamicLinksProvider} from '#/navigation/links/DynamicLinksProvider';
import {navigate, navigationRef} from '#/navigation/navigationService';
import {openCheckin, openMatchroom} from '#/navigation/openMatch';
import {openMessagesScreen} from '#/navigation/slice';
import {appState} from '#/platform/appState';
import {authBrowser} from '#/platform/authBrowser';
import {customerMessaging} from '#/platform/customerMessaging';
import {inAppBrowser} from '#/platform/inAppBrowser';
import {navigationSaga} from '#/shell/notifications/navigationWorker';
import {watchNotifications} from '#/shell/notifications/watchNotifications';
import {championshipJoinQueueMatchProposal} from '#/tournaments/data/joinQueue/events';
import {proposalEnded} from '#/tournaments/data/joinQueue/requests';
import {ThemeProvider, theme} from '#/ui/theme/styled';
import {BaseNavigator} from './BaseNavigator';
import {createAppStore} from './createAppStore';

/**
 * `getPageUrl` builds the test links from the same constant, so they belong to the domain that the
 * app is given here.
 */
const SITE = 'https://zelvan.test';
Object.assign(globalThis, {_ZELVAN_DOMAIN_: SITE});

/** Simulates links and notifications that start the app or arrive while it is running. */
const mockSystem = {
  link: '',
  notification: undefined as object | undefined,
  // Replaced by the app's own listener once it subscribes. Until then, a link has no effect.
  openLink: (_url: string) => {},
  tap: (_notification: object) => {},
};
// Jest moves this call above the imports. The factory may refer to `mockSystem` only because its
// name starts with "mock".
jest.mock('#/platform/links', () => ({
  links: {
    // Reads the link at the time of the call, so each `startApp` can supply a different one.
    getInitialUrl: async () => mockSystem.link,
    setHasPendingLink() {},
    onUrl(listener: typeof mockSystem.openLink) {
      mockSystem.openLink = listener;
      return () => {};
    },
  },
}));
jest.mock('#/platform/pushNotifications', () => ({
  pushNotifications: {
    onTapped(listener: typeof mockSystem.tap) {
      mockSystem.tap = listener;
      // Delivers a waiting notification as soon as the app subscribes, like a tap that started the
      // app.
      if (mockSystem.notification) listener(mockSystem.notification);
      return () => {};
    },
  },
}));
// Only the screens whose behavior matters here load their real modules. The others render nothing,
// but can still be navigated to.
jest.mock('./screens', () => {
  const show = () => () => null;
  const SCREENS = {
    MatchCheckin: () => require('#/matchroom/checkin/MatchCheckinScreen').MatchCheckin,
    AcceptInvite: () => require('#/invitations/AcceptInviteScreen').AcceptInvite,
    CreateTeam: () => require('#/teams/create/CreateTeamScreen').CreateTeamScreen,
    Hub: () => () => {
      // Jest doesn't allow the factory to use imported variables, so the modules are loaded inside
      // the component.
      const {Text} = require('react-native');
      // The screen prints its bottom inset, so that a test can read how much space the match bar
      // takes.
      const {bottom} = require('react-native-safe-area-context').useSafeAreaInsets();
      const navigation = require('@react-navigation/native').useNavigation();
      return (
        <>
          <Text>{`${bottom} below`}</Text>
          <Text onPress={() => navigation.navigate('Team', {id: 't'})}>Open team</Text>
        </>
      );
    },
    Matchroom: show,
    Messages: show,
    Team: show,
    Turnstile: show,
    User: show,
    VerifyEmail: show,
  };
  return {SCREENS, TAB_SCREENS: new Proxy({}, {get: () => show})};
});

/**
 * Gives the route name with the match ID, such as "MatchCheckin a", or just the name, such as
 * "GameLibrary", if the route has no match.
 */
const getCurrentScreen = () => {
  const {name, params} = navigationRef.getCurrentRoute() ?? {};
  const {matchId = ''} = (params ?? {}) as {matchId?: string};
  return `${name} ${matchId}`.trim();
};
const goBack = () => act(async () => navigationRef.goBack());
/** Repeats the press, because a check-in that has just opened by itself ignores presses. */
const goToMatchroom = (matchId: string) =>
  waitFor(() => {
    fireEvent.press(screen.getByText('Go to matchroom'));
    // A press that was ignored makes this check fail, and then `waitFor` presses again.
    expect(getCurrentScreen()).toBe(`Matchroom ${matchId}`);
  });

/** Starts the app for a player whose match was found before any screen could open. */
async function startApp({link = '', notification}: {link?: string; notification?: object} = {}) {
  // Sets both fields even if they weren't passed, so that a link or notification of an earlier
  // test doesn't start this app too.
  Object.assign(mockSystem, {link, notification});
  const {store} = createAppStore();
  // The sagas run before the first render, so a notification that started the app can arrive while
  // there is no navigator yet.
  store.runSaga(navigationSaga);
  store.runSaga(watchNotifications);
  const dispatch = (action: object) => act(async () => void store.dispatch(action as never));
  // Acts like a realtime update of a match. Pushing a known ID again changes the state of that
  // match.
  const push = (id: string, state: string, playing = true) =>
    dispatch({
      type: userMatchesUpdated.dataActionType,
      payload: {entity: {id, state, playing}},
      meta: {channel: 'private-user-me'},
    });
  // Kept apart from the store, so that a test can unmount the root view and mount a new one on the
  // same state.
  const mountRoot = () =>
    render(
      <Provider store={store}>
        <LocaleProvider flushPendingWrites={async () => {}}>
          <ThemeProvider theme={theme}>
            <DynamicLinksProvider>
              <FoundMatchOpener />
              <MatchAnnouncer />
              <BottomSheetModalProvider>
                <BaseNavigator />
              </BottomSheetModalProvider>
            </DynamicLinksProvider>
          </ThemeProvider>
        </LocaleProvider>
      </Provider>,
    );
  mountRoot();
  // The channel, the queue events and the team answers below all use this ID, so they concern the
  // signed-in player.
  await dispatch({type: 'FETCH_CURRENT_SESSION_SUCCESS', payload: {guid: 'me'}});
  // The match arrives before the token and the initialization. The check-in must therefore open
  // from the stored state, not in response to a later push.
  await push('a', 'CHECK_IN');
  await dispatch(authSuccess({access_token: 'a'}));
  await dispatch(setIsAppInitialized(true));
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  return {
    dispatch,
    push,
    /** Marks a match as accepted by the player. */
    accept: (id: string) =>
      dispatch({
        type: userMatchCheckinUpdated.dataActionType,
        payload: {entity: {id, checkIn: {checkedIn: true, totalCheckedIn: 1, totalPlayers: 10}}},
      }),
    // `hasAccepted` is the player's own answer. The proposal's ID is fixed, so a second call
    // updates the same proposal.
    proposeTeam: (hasAccepted: boolean) =>
      dispatch({
        type: championshipJoinQueueMatchProposal.dataActionType,
        payload: {entity: {id: 'q', championshipId: 'c', usersResponse: {me: hasAccepted}}},
      }),
    async mountRoot() {
      mountRoot();
      // Lets the effects and promises of the new root finish before the test looks at the screen.
      await act(async () => {});
    },
    close() {
      // Unmount first, so that no component reacts to the end of the sagas.
      screen.unmount();
      store.close();
    },
  };
}

/**
 * `splice(0)` also empties the list of calls, so each result holds only the announcements since
 * the previous call. An empty array therefore means that nothing new was said.
 */
const takeAnnouncements = () =>
  jest
    .mocked(AccessibilityInfo.announceForAccessibilityWithOptions)
    .mock.calls.splice(0)
    .map(([text]) => text);

test('opens and announces a found match once, and opens it again after everyone has accepted', async () => {
  const {push, close} = await startApp();
  expect(takeAnnouncements()).toEqual(['Match ready']);
  await goBack();
  expect(getCurrentScreen()).toBe('GameLibrary');
  // Closing the check-in doesn't decline the match, so the bar still offers it.
  expect(screen.getByText('Match ready')).toBeOnTheScreen();
  await act(async () => navigate('Modal', {screen: 'Turnstile'}));
  // Match "a" still waits for the player, so "b" neither opens nor is announced until "a" is
  // cancelled.
  await push('b', 'CHECK_IN');
  expect(getCurrentScreen()).toBe('Turnstile');
  expect(takeAnnouncements()).toEqual([]);
  await push('a', 'CANCELLED');
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  expect(takeAnnouncements()).toEqual(['Match ready']);
  await goBack();
  expect(getCurrentScreen()).toBe('Turnstile');

  // The vote starts once everyone has accepted. That opens the check-in again, although the player
  // has closed it before.
  await push('b', 'VOTING');
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  await goToMatchroom('b');
  expect(screen.queryByText('Ongoing match')).toBeNull();
  // The room has taken the place of the check-in, so one step back leads to the captcha.
  await goBack();
  expect(getCurrentScreen()).toBe('Turnstile');
  await goBack();
  expect(getCurrentScreen()).toBe('GameLibrary');
  // For a match that has started, the bar opens the room instead of the check-in.
  await act(async () => fireEvent.press(screen.getByText('Ongoing match')));
  expect(getCurrentScreen()).toBe('Matchroom b');
  close();
});

test('announces changes that only the match bar shows, and each of them once', async () => {
  const {dispatch, push, mountRoot, close} = await startApp();
  // Plays a request for the list of matches and its response. Both actions need the request ID
  // that belongs to the same arguments.
  const loadMatches = async (...ids: string[]) => {
    const args = {userId: 'me'};
    const {requestId} = getUserMatches.getRequestIdAndPagination(args);
    const ONGOING = ids.map(id => ({id, state: 'ONGOING', playing: true}) as const);
    await dispatch(getUserMatches.request(requestId, args));
    await dispatch(getUserMatches.success(requestId, {ONGOING}, args));
  };
  const setIsInQueue = (isInQueue: boolean) =>
    dispatch({
      type: (isInQueue ? userQueueSubscribed : userQueueUnsubscribed).dataActionType,
      payload: {entity: {queueId: 'q', entityId: 'h', insertedAt: '2026-03-01T12:00:00Z'}},
      meta: {userId: 'me'},
    });
  // Drops "Match ready" from the start of the app, which the first test covers.
  takeAnnouncements();

  // Somebody declines the match. Later, the player starts the queue again.
  await push('a', 'CANCELLED');
  await setIsInQueue(true);
  expect(takeAnnouncements()).toEqual(['Finding match']);
  await setIsInQueue(false);
  // The second start has the same payload as the first, and stays silent.
  await setIsInQueue(true);
  await setIsInQueue(false);
  expect(takeAnnouncements()).toEqual([]);

  // The list of matches hasn't loaded yet.
  await push('b', 'SCHEDULED');
  await push('b', 'VOTING');
  expect(takeAnnouncements()).toEqual(['Match voting']);
  // The list repeats what the player already knows about "b" and brings in "old". Neither is a
  // change that the player has to hear about.
  await loadMatches('b', 'old');
  expect(takeAnnouncements()).toEqual([]);
  // After the vote of "b" was announced, its configuration isn't. The next announcement comes when
  // the server is ready.
  await push('b', 'CONFIGURING');
  await push('old', 'MANUAL_RESULT');
  expect(takeAnnouncements()).toEqual([]);
  await push('b', 'READY');
  expect(takeAnnouncements()).toEqual(['Time to connect']);
  // The player replaces somebody in a match that has already begun.
  await push('b', 'FINISHED');
  // `playing` is false until the substitute joins, so only the vote that follows is announced.
  await push('s', 'SUBSTITUTION', false);
  await push('s', 'VOTING');
  expect(takeAnnouncements()).toEqual(['Match voting']);
  // Without a vote, a tournament match begins with its configuration.
  await push('t', 'SCHEDULED');
  await push('t', 'CONFIGURING');
  expect(takeAnnouncements()).toEqual(['Match ready, Configuring match']);

  // The match room announces its own match.
  await push('c', 'SCHEDULED');
  await act(async () => openMatchroom('c'));
  await push('c', 'VOTING');
  await push('c', 'READY');
  // Leaving the room doesn't make up for the announcements that the bar left out while the room
  // was open.
  await goBack();
  expect(takeAnnouncements()).toEqual([]);

  // In the background, changes are stored but not announced.
  const getAppState = jest.spyOn(appState, 'current').mockReturnValue('background');
  await push('d', 'VOTING');
  await push('d', 'FINISHED');
  await push('e', 'VOTING');
  await push('e', 'READY');
  expect(takeAnnouncements()).toEqual([]);
  getAppState.mockRestore();
  // This push makes the app look at its matches again in the foreground. It announces the current
  // state of "e", but not the missed vote or the finished match "d".
  await push('f', 'SCHEDULED');
  expect(takeAnnouncements()).toEqual(['Time to connect']);
  screen.unmount();
  // The state hasn't changed, so a new root view must not repeat what the old one has said.
  await mountRoot();
  expect(takeAnnouncements()).toEqual([]);
  close();
});

test('ends screens above the match bar while it is visible', async () => {
  // Spy before the app starts, so that errors from the first render count too.
  const logError = jest.spyOn(console, 'error');
  const {push, close} = await startApp();
  await push('a', 'CANCELLED');
  await act(async () => navigate('Hub', {id: 'h'}));
  await push('b', 'ONGOING');
  // The screen ends 64 points higher to make room for the bar.
  expect(screen.getByText('64 below')).toBeOnTheScreen();
  // Cover the hub while the match ends, to check that a screen in the background also gets its
  // space back.
  await act(async () => navigate('Team', {id: 't'}));
  await push('b', 'FINISHED');
  await goBack();
  expect(screen.getByText('0 below')).toBeOnTheScreen();
  // React logs an error if `screenLayout` uses hooks itself, because the number of screens changes.
  expect(logError).not.toHaveBeenCalled();
  close();
});

test('closes a check-in that ended while no root view was mounted', async () => {
  const {dispatch, push, proposeTeam, mountRoot, close} = await startApp();
  screen.unmount();
  // Only the store learns of this, because nothing is rendered. The next root view must drop the
  // check-in when it mounts.
  await push('a', 'CANCELLED');
  await mountRoot();
  expect(getCurrentScreen()).toBe('GameLibrary');

  // The player hasn't accepted the team yet, so its check-in opens.
  await proposeTeam(false);
  expect(screen.getByText('Team ready')).toBeOnTheScreen();
  screen.unmount();
  // Tests the same for a team, whose check-in depends on the proposal and not on a match.
  await dispatch(proposalEnded({championshipId: 'c'}));
  await mountRoot();
  expect(getCurrentScreen()).toBe('GameLibrary');
  close();
});

test('keeps the match room in front when the vote of its match starts', async () => {
  const {push, close} = await startApp();
  await goBack();
  // The first test shows that a vote opens the check-in. Here the player is already in the room of
  // that match, so it must stay in front.
  await act(async () => openMatchroom('a'));
  await push('a', 'VOTING');
  expect(getCurrentScreen()).toBe('Matchroom a');
  close();
});

test('does not open the check-in of a started match after the player has visited its room', async () => {
  const {push, accept, close} = await startApp();
  // Match "a" is accepted, so the newly found "b" now takes its place in front.
  await accept('a');
  await push('b', 'CHECK_IN');
  await push('a', 'VOTING');
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  // By opening the room, the player has seen that the match has started.
  await act(async () => openMatchroom('a'));
  expect(getCurrentScreen()).toBe('Matchroom a');
  await goBack();
  await goBack();
  // Another state of the started match gives the app a new chance to open the check-in, which it
  // must not take.
  await push('a', 'CONFIGURING');
  expect(getCurrentScreen()).toBe('GameLibrary');
  close();
});

test('returns from an old match to the live room, and replaces that room for the next match', async () => {
  const {push, close} = await startApp();
  await push('a', 'CANCELLED');
  await act(async () => openMatchroom('live'));
  await act(async () => navigate('User', {id: 'u'}));
  // The second argument differs, so the old match gets two screens. The first step back leads from
  // one to the other, which is why "Matchroom old" is expected first.
  for (const side of ['u', 'v']) await act(async () => openMatchroom('old', side));
  for (const below of ['Matchroom old', 'User', 'Matchroom live']) {
    await goBack();
    expect(getCurrentScreen()).toBe(below);
  }

  // Players don't close the room after each match, so the room of the next match must replace it.
  for (const id of ['b', 'c']) {
    await push(id, 'CHECK_IN');
    await push(id, 'VOTING');
    // Room "b" replaces "live", and room "c" then replaces "b".
    await goToMatchroom(id);
    await push(id, 'FINISHED');
  }
  // A single step back reaches the first tab, so no earlier room is left below.
  await goBack();
  expect(getCurrentScreen()).toBe('GameLibrary');
  close();
});

test('hides a match from the bar only in its own room', async () => {
  const {push, close} = await startApp();
  await goBack();
  await act(async () => openMatchroom('r'));
  // The open room belongs to "r", so the bar still shows the waiting match "a".
  await act(async () => fireEvent.press(screen.getByText('Match ready')));
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  await goBack();
  // Remove "a", so that "r" is the only match that the bar could show.
  await push('a', 'CANCELLED');
  await push('r', 'ONGOING');
  expect(screen.queryByText('Ongoing match')).toBeNull();
  close();
});

test('closes the check-in of an aborted match', async () => {
  const {push, close} = await startApp();
  // The player presses nothing here. The state alone closes the screen.
  await push('a', 'ABORTED');
  expect(getCurrentScreen()).toBe('GameLibrary');
  close();
});

test.each(['CANCELLED', 'VOTING'])(
  'opens the next check-in when the first match changes to %s',
  async state => {
    const {push, close} = await startApp();
    // The player hasn't answered "a" yet, so "b" has to wait behind it.
    await push('b', 'CHECK_IN');
    expect(getCurrentScreen()).toBe('MatchCheckin a');
    await push('a', state);
    expect(getCurrentScreen()).toBe('MatchCheckin b');
    await goBack();
    // A cancelled check-in is removed. One whose vote has started stays below the next check-in,
    // so it takes one more step back.
    if (state === 'VOTING') {
      expect(getCurrentScreen()).toBe('MatchCheckin a');
      await goBack();
    }
    expect(getCurrentScreen()).toBe('GameLibrary');
    close();
  },
);

test('shows a match that has started behind a proposed team once the player closes the team', async () => {
  const {push, accept, proposeTeam, close} = await startApp();
  // An accepted match needs nothing more from the player, so the team can come in front of it.
  await accept('a');
  await proposeTeam(false);
  await push('a', 'VOTING');
  expect(screen.getByText('Team ready')).toBeOnTheScreen();
  await goBack();
  // The start was held back by the team, and is shown now that the team is closed.
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  await goBack();
  // The player has seen and closed the started match, so its next state doesn't open it again.
  await push('a', 'CONFIGURING');
  expect(getCurrentScreen()).toBe('GameLibrary');

  // The player sees the start of match "b" in its check-in, so it isn't announced again.
  await push('b', 'CHECK_IN');
  await accept('b');
  await goBack();
  // Opened by the player this time, after accepting and closing it.
  await act(async () => openCheckin({matchId: 'b'}));
  await push('b', 'VOTING');
  await goBack();
  expect(getCurrentScreen()).toBe('GameLibrary');
  close();
});

test('opens each found match until the player has accepted all, then the first that starts', async () => {
  const {push, accept, proposeTeam, close} = await startApp();
  // Both matches and the team now wait for an answer. The team comes first, then "a", then "b".
  await push('b', 'CHECK_IN');
  await proposeTeam(false);
  expect(screen.getByText('Team ready')).toBeOnTheScreen();
  await proposeTeam(true);
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  await accept('a');
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  // The player still has to accept match "b", so it must stay in front.
  await push('a', 'VOTING');
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  // Nothing is left to accept, so the match that has already started comes to the front.
  await accept('b');
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  expect(screen.getByText('Go to matchroom')).toBeOnTheScreen();
  // Now "b" starts as well, and the latest start is shown.
  await push('b', 'VOTING');
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  close();
});

test('shows a found match before an older team, and the team again afterwards', async () => {
  const {push, accept, proposeTeam, close} = await startApp();
  await push('a', 'CANCELLED');
  await proposeTeam(false);
  // The player closes the team without answering, so the proposal stays open while "b" is found.
  await goBack();
  await push('b', 'CHECK_IN');
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  await push('b', 'CANCELLED');
  // `getCurrentScreen` shows only match IDs, so the team is recognized by its championship.
  expect(navigationRef.getCurrentRoute()?.params).toMatchObject({championshipId: 'c'});

  // If the player doesn't want the team, it must not hide the start of an accepted match.
  await push('d', 'CHECK_IN');
  // With "d" accepted, the unanswered team comes to the front again.
  await accept('d');
  expect(screen.getByText('Team ready')).toBeOnTheScreen();
  await goBack();
  // The team is still unanswered, but the player has closed it, so the start of "d" may open.
  await push('d', 'VOTING');
  expect(getCurrentScreen()).toBe('MatchCheckin d');
  close();
});

test('a check-in ignores early presses, and for longer if the check-in has opened by itself', async () => {
  // These two functions stay real, so that an awaited `act` can finish while the other timers
  // stand still.
  jest.useFakeTimers({doNotFake: ['queueMicrotask', 'setImmediate']});
  const backListeners: Parameters<typeof BackHandler.addEventListener>[1][] = [];
  const listen = jest.spyOn(BackHandler, 'addEventListener').mockImplementation((_, listener) => {
    // Newest first, which is the order in which `pressBack` asks the listeners.
    backListeners.unshift(listener);
    return {remove: () => void backListeners.splice(backListeners.indexOf(listener), 1)};
  });
  const event = {type: 'hardwareBackPress', timeStamp: 0};
  // Like Android, call the latest listener first, until a listener returns true.
  const pressBack = () => act(async () => void backListeners.find(listener => listener(event)));
  const pressClose = () => act(async () => fireEvent.press(screen.getByLabelText('Close')));
  // Replaces the request, so that the test can count how often the player's acceptance is sent.
  const accept = jest.spyOn(matchApi, 'checkIn').mockResolvedValue({data: {}} as never);
  const pressAccept = () => act(async () => fireEvent.press(screen.getByText('Accept')));
  const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  // A swipe would close the check-in as well, so it has to be disabled for as long as presses are
  // ignored.
  const getScreensWithoutSwipe = () => screen.UNSAFE_queryAllByProps({gestureEnabled: false});
  const {close} = await startApp();
  expect(getScreensWithoutSwipe()).not.toEqual([]);
  // This check-in has opened by itself. At 650 ms it still ignores all three ways to press, and at
  // 650 + 50 = 700 ms it reacts.
  wait(650);
  await pressAccept();
  await pressClose();
  await pressBack();
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  wait(50);
  expect(getScreensWithoutSwipe()).toEqual([]);
  await pressBack();
  expect(getCurrentScreen()).toBe('GameLibrary');

  // Now the player opens the check-in, so the wait is shorter. A press at 0 ms is ignored, and one
  // after 400 ms counts.
  await act(async () => fireEvent.press(screen.getByText('Match ready')));
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  await pressAccept();
  // This also covers the early press on the first check-in, because the spy hasn't been reset.
  expect(accept).not.toHaveBeenCalled();
  wait(400);
  await pressAccept();
  expect(accept).toHaveBeenCalledTimes(1);
  await pressClose();
  expect(getCurrentScreen()).toBe('GameLibrary');
  close();
  listen.mockRestore();
  accept.mockRestore();
  jest.useRealTimers();
});

test('a check-in stays in front if a button of the screen below is pressed as it opens', async () => {
  const {dispatch, push, close} = await startApp();
  await push('a', 'CANCELLED');
  await act(async () => navigate('Hub', {id: 'h'}));
  await push('b', 'CHECK_IN');
  // The check-in hides the screens below it from queries, so their buttons are found only with
  // this option.
  const hidden = {includeHiddenElements: true};
  // Opens the chat through the store, as a part of the app outside the open screen would.
  const openChat = () => dispatch(openMessagesScreen({channelId: 'ann'}));
  await openChat();
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  await act(async () => fireEvent.press(screen.getByText('Open team', hidden)));
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  // The team was opened below the check-in, and becomes visible once the check-in closes.
  await goBack();
  expect(getCurrentScreen()).toBe('Team');

  await openChat();
  expect(getCurrentScreen()).toBe('Messages');
  await push('b', 'CANCELLED');
  await push('c', 'CHECK_IN');
  // This button belongs to the covered chat. It closes the chat below the check-in, and the
  // check-in stays.
  await act(async () => fireEvent.press(screen.getByLabelText('Back', hidden)));
  expect(getCurrentScreen()).toBe('MatchCheckin c');
  await goBack();
  expect(getCurrentScreen()).toBe('Team');
  close();
});

test('closes everything that covers the check-in, as long as the check-in is in front', async () => {
  jest.useFakeTimers({doNotFake: ['queueMicrotask', 'setImmediate']});
  const {close} = await startApp();
  // Put another screen in front, because the check-in may close windows only while it is in front
  // itself.
  await act(async () => navigate('Modal', {screen: 'Turnstile'}));
  // The app closes these windows together with all sheets.
  const closeWindows = [
    jest.spyOn(inAppBrowser, 'close'),
    jest.spyOn(authBrowser, 'close'),
    jest.spyOn(customerMessaging, 'hideMessage'),
  ];
  // Empties the counts on each call, so every check covers only the time since the previous one.
  const getCloseCounts = () => closeWindows.map(({mock}) => mock.calls.splice(0).length);
  const wait = () => act(async () => jest.advanceTimersByTime(1000));
  await wait();
  expect(getCloseCounts()).toEqual([0, 0, 0]);
  await goBack();
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  // No zero means that each of the three windows was closed at least once.
  expect(getCloseCounts()).not.toContain(0);
  // The closing repeats, so something that opens later doesn't cover the check-in for long.
  for (let seconds = 0; seconds < 3; seconds++) {
    await wait();
    expect(getCloseCounts()).not.toContain(0);
  }
  close();
  jest.useRealTimers();
});

test('closes the check-in at sign-out, and opens it again for the same player', async () => {
  const {dispatch, push, close} = await startApp();
  // The token comes before the user's ID here, so for a moment the app is signed in without
  // knowing the player.
  const signIn = async (guid: string) => {
    await dispatch(authSuccess({access_token: guid}));
    await dispatch({type: 'FETCH_CURRENT_SESSION_SUCCESS', payload: {guid}});
  };
  await dispatch(unauth());
  expect(getCurrentScreen()).toBe('Login');
  await signIn('you');
  // The match belongs to "me", so the other player must not see its check-in.
  expect(getCurrentScreen()).toBe('GameLibrary');
  await dispatch(unauth());
  await signIn('me');
  // The check-in of "a" was already opened before the sign-out. That must not keep it closed in
  // the new session.
  await push('a', 'CHECK_IN');
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  close();
});

test('keeps a check-in open when a notification opens another match', async () => {
  const {push, close} = await startApp();
  await goBack();
  // Open the room first, so that the check-in of "b" lies above it.
  await act(async () => openMatchroom('r'));
  await push('a', 'CANCELLED');
  await push('b', 'CHECK_IN');
  const tap = (payload: object) => act(async () => mockSystem.tap({payload}));
  await tap({category: 'user_team_invite', team_id: 't1'});
  // The room of "r" is already open below the check-in. Going back to it would close the check-in,
  // so a new one opens on top.
  await tap({category: 'championship_time_to_play', match_id: 'r'});
  expect(getCurrentScreen()).toBe('Matchroom r');
  await goBack();
  expect(getCurrentScreen()).toBe('Team');
  await goBack();
  // The steps back lead through the room and the team to the check-in, which shows that both were
  // opened above it.
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  close();
});

const getPageUrl = (path: string) => `${SITE}/en/${path}`;
const verification = getPageUrl('settings/account?verifyEmail=1');

// Each row names the source, gives either a link or a notification, and ends with the route that
// it opens. Both tests below run for each row.
describe.each([
  ['a link to a screen', {link: getPageUrl('hub/h1')}, 'Hub'],
  ['an invite', {link: getPageUrl('inv/abc')}, 'AcceptInvite'],
  ['a link to a modal', {link: verification}, 'VerifyEmail'],
  [
    'a notification',
    {notification: {payload: {category: 'user_team_invite', team_id: 't1'}}},
    'Team',
  ],
  [
    'a notification that opens a modal',
    {notification: {payload: {ab_uri: verification}}},
    'VerifyEmail',
  ],
])('%s', (_, item: {link?: string; notification?: object}, route) => {
  test('opens below the check-in if it has started the app', async () => {
    const {close} = await startApp(item);
    // The check-in is in front after the start, so closing it must reveal the screen that was
    // asked for.
    await goBack();
    expect(getCurrentScreen()).toBe(route);
    await goBack();
    expect(getCurrentScreen()).toBe('GameLibrary');
    close();
  });

  test('leads back to the check-in if it arrives later', async () => {
    const {close} = await startApp();
    // The player has just followed the link or tapped the notification, so its screen opens above
    // the check-in this time.
    await act(async () => {
      if (item.link) mockSystem.openLink(item.link);
      if (item.notification) mockSystem.tap(item.notification);
    });
    expect(getCurrentScreen()).toBe(route);
    await goBack();
    expect(getCurrentScreen()).toBe('MatchCheckin a');
    await goBack();
    expect(getCurrentScreen()).toBe('GameLibrary');
    close();
  });
});

test('opens a game link below the check-in, and keeps the text of an open form', async () => {
  const {push, close} = await startApp();
  await push('a', 'CANCELLED');
  const openForm = () => act(async () => navigate('CreateTeam', {}));
  await openForm();
  await act(async () => fireEvent.changeText(screen.getByLabelText('Name'), 'Half a word'));
  // Cover the form with a room, so that the link has two screens to close below the check-in.
  await act(async () => openMatchroom('r'));
  await push('b', 'CHECK_IN');
  // A game link leads to a tab. The screens above the tabs close, except for the check-in in
  // front.
  await act(async () => mockSystem.openLink(getPageUrl('cs2/tournaments')));
  expect(getCurrentScreen()).toBe('MatchCheckin b');
  await goBack();
  expect(getCurrentScreen()).toBe('CurrentGame');

  await openForm();
  // The link closed the form, not the player, so the text has been kept.
  expect(screen.getByLabelText('Name')).toHaveDisplayValue('Half a word');
  // If the player leaves the form with the back button, the form is empty the next time.
  await goBack();
  await openForm();
  expect(screen.getByLabelText('Name')).toHaveDisplayValue('');
  close();
});

test('keeps open screens when a link or a check-in opens', async () => {
  const {push, close} = await startApp();
  const link = (path: string) => act(async () => mockSystem.openLink(getPageUrl(path)));
  const name = () => screen.getByLabelText('Name');
  // The hub covers the check-in of "a", and the form then opens above the hub.
  await link('hub/h1');
  await act(async () => navigate('CreateTeam', {}));
  await act(async () => fireEvent.changeText(name(), 'Half a word'));
  // The form is above the check-in of match "a". A check-in that opens must not close the form.
  for (const [id, state, ...words] of [
    ['a', 'VOTING', 'Match ready', 'Go to matchroom'],
    ['b', 'CHECK_IN', 'Match ready'],
  ] as const) {
    takeAnnouncements();
    takeAnnouncements();
    await push(id, state);
    // The vote brings the check-in of "a" above the form, and the new match "b" opens there too.
    expect(getCurrentScreen()).toBe(`MatchCheckin ${id}`);
    // The vote is announced together with the button that it makes available. Match "b" can't be
    // entered yet, so only "Match ready" is said.
    expect(takeAnnouncements()).toEqual(words);
    await goBack();
    expect(name()).toHaveDisplayValue('Half a word');
  }

  // A link that was opened from a match room leads back to the room.
  await act(async () => openMatchroom('r'));
  // The same hub is already open further down. Returning to it would close the room and the form,
  // so it opens again on top.
  await link('hub/h1');
  await goBack();
  expect(getCurrentScreen()).toBe('Matchroom r');
  await goBack();
  expect(name()).toHaveDisplayValue('Half a word');

  // Each invitation has its own screen, so a late response to one invitation doesn't close another.
  await link('inv/abc');
  await link('inv/xyz');
  await goBack();
  // Both screens have the same route name, so the invite code tells which one is left.
  expect(navigationRef.getCurrentRoute()?.params).toMatchObject({inviteCode: 'abc'});
  await link('hub/h1');
  await link('teams/t1');
  await link('inv/abc');
  // Ignoring the invitation leads to the screen from which its link was opened.
  await act(async () => fireEvent.press(screen.getByText('Ignore')));
  expect(getCurrentScreen()).toBe('Team');

  // The check-in is covered by other screens now, so it doesn't stay in front of the tab.
  await link('cs2/tournaments');
  expect(getCurrentScreen()).toBe('CurrentGame');
  close();
});

test('keeps the check-in open if its countdown ends just before everyone has accepted', async () => {
  const {dispatch, push, close} = await startApp();
  // Holds the server's answer back until the test calls it, so that the vote can start in between.
  let sendServerTime: (() => void) | undefined;
  zelvanApi.setAdapter(config => {
    const response = {data: {unix_time: Date.now() / 1000}, status: 200, config} as never;
    // Other requests stay unanswered, so that they can't change the state during the test.
    return new Promise(resolve => {
      if (config.baseURL?.endsWith('/time')) sendServerTime = () => resolve(response);
    });
  });
  // The countdown ends right now, with 9 of 10 players accepted. By this data alone, the match
  // would fail.
  const checkIn = {endTime: new Date().toISOString(), totalCheckedIn: 9, totalPlayers: 10};
  await dispatch({
    type: userMatchCheckinUpdated.dataActionType,
    payload: {entity: {id: 'a', checkIn}},
  });
  // The request shows that the check-in has noticed the end of its countdown and is checking the
  // time.
  await waitFor(() => expect(sendServerTime).toBeDefined());
  await push('a', 'VOTING');
  // The answer confirms that the time is over, but the last player has accepted in the meantime,
  // so the check-in must stay.
  await act(async () => sendServerTime?.());
  expect(getCurrentScreen()).toBe('MatchCheckin a');
  close();
});
