/*
 * Starts one signed-in app against a sandbox and checks which analytics calls, tracked events and
 * interactions reach it. The tests share this app, so its store, `localStorage` and the sandbox's
 * records carry over from one test to the next. The first test therefore has to run before any
 * other adds a session. Each test triggers something, polls until the expected records are there,
 * and then compares them.
 */
import {publishConfiguration} from '#/core/config/configuration';
import {UNAUTH} from '#/core/store/session';
import type {TrackedEvent} from '#sandbox/services/tracker';
import {pause} from '../../tests/pause';
import {startTestApp, type TestApp} from '../../tests/testApp';

const HOUR = 3_600_000;

let testApp: TestApp;

beforeAll(async () => {
  testApp = await startTestApp({
    isSignedIn: true,
    settings: {__MIXPANEL_KEY__: 'project'},
    // Sends tracked events to the sandbox, whose URL is known only once it runs.
    prepare: ({url}) => publishConfiguration({APP_ANALYTICS_URI: `${url}/tracker`}),
  });
  await testApp.waitForState(state => state.featureFlagsNext.entities.MOBILE_HUBS);
});

type Reported = Record<string, Record<string, unknown>>;
/**
 * Each record is an object whose key names the kind of call, so `getReported('identify')` collects
 * the values under `identify`. It returns an empty list while nothing is recorded, which lets
 * callers poll it.
 */
const getReported = (what: string) =>
  ((testApp.sandbox.control.records.get('product-analytics') ?? []) as Reported[])
    .filter(entry => what in entry)
    .map(entry => entry[what]);

test('identifies the player and tracks a new session after the account has loaded', async () => {
  await testApp.waitForState(() =>
    ['identify', 'profile', 'track'].every(what => getReported(what).length),
  );
  // A duplicate call would arrive late. Without this pause, the exact comparisons below could pass
  // before it is recorded.
  await pause();
  const {id, email} = testApp.sandbox.world.demoPlayer;
  expect(getReported('identify')).toEqual([id]);
  expect(getReported('profile')).toMatchObject([{guid: id, $email: email, $username: 'demo'}]);
  expect(getReported('track')).toEqual([
    {
      event: 'new_session',
      properties: {
        app: 'browser',
        client_source: 'browser',
        year_of_birth: '1998',
        membership_type: 'premium',
        memberships: ['premium'],
        matches_played: 0,
        cs2_skill_level: 1,
        rocket_league_skill_level: 4,
        pubgmobile_skill_level: 7,
        game_flag: 'cs2',
      },
    },
  ]);
});

// Only the second case exceeds two hours, so it expects one more session. `Number('yesterday')` is
// `NaN`, which must not count as a new session either.
test.each([
  ['an hour ago', () => String(Date.now() - HOUR), 0],
  ['three hours ago', () => String(Date.now() - 3 * HOUR), 1],
  ['at an unreadable time', () => 'yesterday', 0],
])('starts a new session only after two hours (last seen %s)', async (_, lastSeen, newSessions) => {
  const before = getReported('track').length;
  const seen = lastSeen();
  localStorage.setItem('lastSeenNewSession', seen);
  // Import this module late, because its REST client needs the sandbox's URL.
  const {fetchCurrentSessionRequest} = await import('#/auth/session/actions');
  testApp.store.dispatch(fetchCurrentSessionRequest());
  // The changed time shows that the request was handled. The next wait can't show this if no new
  // session is expected, because its condition is then true immediately.
  await testApp.waitForState(() => localStorage.getItem('lastSeenNewSession') !== seen);
  await testApp.waitForState(() => getReported('track').length >= before + newSessions);
  await pause();
  expect(getReported('track').length - before).toBe(newSessions);
  // The time must be renewed in every case. In the first case, the old value is already a full
  // hour back and would fail here.
  expect(Date.now() - Number(localStorage.getItem('lastSeenNewSession'))).toBeLessThan(HOUR);
});

test('adds a push token only after its registration, and not after a sign-out', async () => {
  const {dispatch} = testApp.store;
  const register = (token: string) =>
    dispatch({type: 'REGISTER_DEVICE_REQUEST', payload: [{token}], meta: {requestId: token}});
  await testApp.waitForState(() => localStorage.getItem('deviceToken'));
  // The app's own token is the only one that may be reported at the end.
  const ours = localStorage.getItem('push/token');
  register('refused');
  dispatch({type: 'REGISTER_DEVICE_FAILURE'});
  // This success follows a failure, so it must not bring back the refused token.
  dispatch({type: 'REGISTER_DEVICE_SUCCESS'});
  register('late');
  // The sign-out comes between the request and its success, so "late" must be dropped.
  dispatch({type: UNAUTH});
  dispatch({type: 'REGISTER_DEVICE_SUCCESS'});
  await testApp.waitForState(() => getReported('addPushToken').length);
  await pause();
  expect(getReported('addPushToken')).toEqual([ours]);
});

test('tracks experiments and what players do with posts', async () => {
  const {createPostTracking} = await import('./posts/createPostTracking');
  const repost = {id: 'post', leadingInteraction: 'repost', position: 4};
  createPostTracking({...repost, profile: {id: 'org', type: 'organizer'}}).trackPostViewed();
  // Without a position or a leading interaction, the event below has position "0" and type "post".
  // It has no `organizer_id`, because the profile is a user.
  const comment = createPostTracking({id: 'comment', profile: {id: 'me', type: 'user'}});
  comment.trackEmbedPressed('play', 'https://clips.test/1');

  const {requests, records} = testApp.sandbox.control;
  const events = () => (records.get('tracked-events') ?? []) as TrackedEvent[];
  // Event types have a prefix, as in `zelvan.frontend.tracking.v1.PostViewed`, so compare only
  // their end.
  const named = (name: string) => events().filter(({type}) => type.endsWith(name));
  const interactions = () => requests.filter(({path}) => path.endsWith('/interactions'));
  await testApp.waitForState(() => named('.PostViewed').length && named('.PostClicked').length);
  await testApp.waitForState(() => interactions().length >= 2);
  expect(named('.FeatureFlags')).toMatchObject([{user_id: testApp.sandbox.world.demoPlayer.id}]);
  expect(named('.FeatureFlags')[0]?.message.experiments).toContainEqual({
    name: 'exp_checkout_new_layout_flows',
    value: 'control',
  });
  expect(named('.PostViewed').map(({message}) => message)).toEqual([
    {
      post_id: 'post',
      type: 'repost',
      position: '4',
      conversion_point: 'feed',
      body: true,
      organizer_id: 'org',
      entity: {id: 'org', type: 'organizer'},
    },
  ]);
  expect(named('.PostClicked').map(({message}) => message)).toEqual([
    {
      post_id: 'comment',
      type: 'post',
      position: '0',
      conversion_point: 'feed',
      entity: {id: 'me', type: 'user'},
      embed: {type: 'play', url: 'https://clips.test/1', domain: 'clips.test'},
    },
  ]);
  // Here `entity` is the post itself, whereas in the events above it is the profile. Its type is
  // "post" even for the repost.
  expect(interactions().map(({body}) => body)).toEqual([
    {entity: {id: 'post', type: 'post'}, action: {type: 'view'}},
    {
      entity: {id: 'comment', type: 'post'},
      action: {
        type: 'click',
        target: 'embed',
        embed_type: 'play',
        embed_url: 'https://clips.test/1',
        embed_domain: 'clips.test',
      },
    },
  ]);
});
