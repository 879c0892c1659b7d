/*
 * Builds one sample of every event type with the same functions that the app uses, encodes it with
 * a fixed header and compares the result with `golden.json`. Each sample is checked twice: as
 * exact bytes, and as the message that comes out when those bytes are decoded.
 */
import {decodeEvent} from '#sandbox/trackedEvents';
import * as actions from '../events/actions';
import {PostClickedEvent, PostSharedEvent, PostViewedEvent} from '../events/posts';
import {ScreenViewEvent, TabScreenViewEvent} from '../events/screenViews';
import {ShareEvent} from '../events/share';
import {FeatureFlagsEvent} from '../flags/worker';
import {NewTrackingSessionEvent} from '../tracker/NewTrackingSessionEvent';
import {ShareAction, SharePlatform} from './generated/mobile_v3';
import golden from './golden.json';
import {type EventType, type TrackingEnvelope, writeEvent} from './messages';

/**
 * Shared by the four invitation events, two of which add a `reason` or a `target`.
 */
const invitation = {userId: 'somebody', entityId: 'cup', entityType: 'championship'};
/**
 * `as const` keeps literal types such as 'post', which would otherwise widen to `string` when the
 * object is spread into the events below.
 */
const post = {
  postId: 'post',
  type: 'post',
  conversionPoint: 'feed',
  entity: {id: 'org', type: 'organizer'},
  organizerId: 'org',
  position: '4',
} as const;

/**
 * The mapped type demands an entry for each key of `EVENTS` and an envelope that matches its key.
 * A new event type without a sample therefore fails the type check.
 */
const events: {[T in EventType]: TrackingEnvelope<T>} = {
  'zelvan.tracking.v1.NewTrackingSession': NewTrackingSessionEvent('android', {
    device: {family: 'Pixel 8'},
    os: {family: 'Android', version: '15', hasGoogleServices: true},
  }),
  'zelvan.mobile.tracking.v1.ScreenView': TabScreenViewEvent({
    status: 'focused',
    screen: 'Championship',
    tab: 'rules',
  }),
  'zelvan.mobile.tracking.v1.UserPushNotificationInteraction':
    actions.UserPushNotificationInteractionEvent({
      notificationId: 'match_checkin',
      interaction: actions.NotificationInteraction.OPENED,
      parameters: {championshipId: 'cup'},
    }),
  'zelvan.mobile.tracking.v2.ScreenView': ScreenViewEvent({
    screen: 'Championship Screen',
    screenId: 'Championship',
    origin: 'Deeplink',
    parameters: {championshipId: 'cup'},
  }),
  'zelvan.mobile.tracking.v3.Share': ShareEvent({
    action: ShareAction.POST_TO_FACEBOOK,
    platform: SharePlatform.IOS,
    content: {image: true},
  }),
  'zelvan.frontend.tracking.v1.FeatureFlags': FeatureFlagsEvent([
    {name: 'exp_a', value: 'control'},
    {name: 'exp_b', value: 'false'},
  ]),
  'zelvan.frontend.tracking.v1.PostClicked': PostClickedEvent({
    ...post,
    embed: {type: 'play', url: 'https://clips.test/1', domain: 'clips.test'},
  }),
  'zelvan.frontend.tracking.v1.PostShared': PostSharedEvent({
    ...post,
    original: true,
    body: true,
    shareMethod: 'Mail',
  }),
  'zelvan.frontend.tracking.v1.PostViewed': PostViewedEvent({...post, original: false, body: true}),
  'zelvan.frontend.tracking.v1.UserClickWebFromMobile': actions.UserClickWebFromMobileEvent({
    targetUrl: 'https://shop.test/?id=7&reset_token=abc',
    referringScreen: 'Menu',
  }),
  'zelvan.frontend.tracking.v1.UserInvitationAccepted':
    actions.UserInvitationAcceptedEvent(invitation),
  'zelvan.frontend.tracking.v1.UserInvitationExpired':
    actions.UserInvitationExpiredEvent(invitation),
  'zelvan.frontend.tracking.v1.UserInvitationJoinError': actions.UserInvitationJoinErrorEvent({
    ...invitation,
    reason: 'team full',
  }),
  'zelvan.frontend.tracking.v1.UserInvitationShared': actions.UserInvitationSharedEvent({
    ...invitation,
    target: 'Mail',
  }),
  'zelvan.frontend.tracking.v1.UserParticipationChanged': actions.UserParticipationChangedEvent({
    userId: 'somebody',
    entityId: 'cup',
    action: 'leave',
    reason: '',
  }),
  'zelvan.frontend.tracking.v1.UserViewTournamentTeam': actions.UserViewTournamentTeamEvent({
    userId: 'somebody',
    entityId: 'cup',
  }),
  'zelvan.frontend.tracking.v1.VoteEventView': actions.VoteEvent({
    zelvanApp: 'ios',
    location: 'missions',
    feature: 'cs2',
  }),
};

/**
 * The values are fixed because the golden bytes include them. The tracker's own header takes its
 * time from the clock and would give different bytes on each run.
 */
const header = {
  event_id: 'event-1',
  event_timestamp: {seconds: 1_735_689_600, nanos: 0},
  tracking_session_id: 'session-1',
  user_id: 'me',
};

test.each(Object.entries(events))('encodes %s', (type, event) => {
  const bytes = writeEvent(event, header);
  const {hex, message} = golden[type as EventType];
  // Comparing the bytes also catches a changed field order, which the decoded message wouldn't
  // show.
  expect(Buffer.from(bytes).toString('hex')).toBe(hex);
  // The golden message holds only the event's own fields, so the header is added here.
  // `event_timestamp` must follow the spread to replace the header's value: `nanos` is 0, the
  // default in Protocol Buffers, and is absent after decoding.
  expect(decodeEvent(type, bytes)).toEqual({
    ...message,
    ...header,
    event_timestamp: {seconds: 1_735_689_600},
  });
});
