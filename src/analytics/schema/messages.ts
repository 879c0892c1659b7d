/*
 * Turns typed events into Protocol Buffers bytes for the tracking service. Event functions build
 * an envelope with `createEnvelope`, and the tracker supplies a header when it encodes the event.
 * `packEvent` wraps the encoded event with its type name, and `writeBatch` encodes a list of such
 * wrapped events as one request body. The `EVENTS` table drives both the types and the choice of
 * encoder.
 */
import {PbfWriter} from 'pbf';
import * as frontend from './generated/frontend_v1';
import * as mobileV1 from './generated/mobile_v1';
import * as mobileV2 from './generated/mobile_v2';
import * as mobileV3 from './generated/mobile_v3';
import * as tracking from './generated/tracking_v1';

/** The functions that encode each type of event. */
const EVENTS = {
  'zelvan.tracking.v1.NewTrackingSession': tracking.writeNewTrackingSession,
  'zelvan.mobile.tracking.v1.ScreenView': mobileV1.writeScreenView,
  'zelvan.mobile.tracking.v1.UserPushNotificationInteraction':
    mobileV1.writeUserPushNotificationInteraction,
  'zelvan.mobile.tracking.v2.ScreenView': mobileV2.writeScreenView,
  'zelvan.mobile.tracking.v3.Share': mobileV3.writeShare,
  'zelvan.frontend.tracking.v1.FeatureFlags': frontend.writeFeatureFlags,
  'zelvan.frontend.tracking.v1.PostClicked': frontend.writePostClicked,
  'zelvan.frontend.tracking.v1.PostShared': frontend.writePostShared,
  'zelvan.frontend.tracking.v1.PostViewed': frontend.writePostViewed,
  'zelvan.frontend.tracking.v1.UserClickWebFromMobile': frontend.writeUserClickWebFromMobile,
  'zelvan.frontend.tracking.v1.UserInvitationAccepted': frontend.writeUserInvitationAccepted,
  'zelvan.frontend.tracking.v1.UserInvitationExpired': frontend.writeUserInvitationExpired,
  'zelvan.frontend.tracking.v1.UserInvitationJoinError': frontend.writeUserInvitationJoinError,
  'zelvan.frontend.tracking.v1.UserInvitationShared': frontend.writeUserInvitationShared,
  'zelvan.frontend.tracking.v1.UserParticipationChanged': frontend.writeUserParticipationChanged,
  'zelvan.frontend.tracking.v1.UserViewTournamentTeam': frontend.writeUserViewTournamentTeam,
  'zelvan.frontend.tracking.v1.VoteEventView': frontend.writeVoteEventView,
};

export type EventType = keyof typeof EVENTS;
/**
 * Derived from the first parameter of the type's encoder, so the fields that callers must pass
 * follow the generated code.
 */
export type EventMessage<T extends EventType> = Parameters<(typeof EVENTS)[T]>[0];

/** The fields that every event has. */
export interface EventHeader {
  event_id: string;
  event_timestamp: tracking.Timestamp;
  tracking_session_id: string;
  /**
   * The tracker sends `anonymousUserId` here while no player is identified.
   */
  user_id: string;
}

/** An event before the tracker adds the header. */
export interface TrackingEnvelope<T extends EventType = EventType> {
  type: T;
  event: EventMessage<T>;
}

/** Creates an event for the tracker. The types ensure that `event` has the fields of its `type`. */
export const createEnvelope = <T extends EventType>(
  type: T,
  event: EventMessage<T>,
): TrackingEnvelope<T> => ({type, event});

/**
 * Each call creates its own writer, so messages never share a position or leftover bytes.
 */
function encodeMessage<M>(
  message: M,
  writeMessage: (message: M, writer: PbfWriter) => void,
): Uint8Array {
  const writer = new PbfWriter();
  writeMessage(message, writer);
  // `finish` returns a view of a larger buffer. Copy the data, because callers send the whole
  // `buffer`.
  return writer.finish().slice();
}

/**
 * Event and header become one flat message. The header is spread last, so its fields win over
 * event fields of the same name.
 */
export function writeEvent({type, event}: TrackingEnvelope, header: EventHeader): Uint8Array {
  // For a union of types, the lookup gives a union of functions that TypeScript won't call with a
  // plain object. The cast is needed for that, and the pairing of `type` and `event` rests on
  // `createEnvelope`.
  const writeMessage = EVENTS[type] as (message: object, writer: PbfWriter) => void;
  return encodeMessage({...event, ...header}, writeMessage);
}

/**
 * The event is encoded right away, so a queued event keeps the session and player it was tracked
 * with. The receiver needs the name in `type_url` to know how to decode `value`.
 */
export const packEvent = (event: TrackingEnvelope, header: EventHeader): tracking.Any => ({
  type_url: `type.googleapis.com/${event.type}`,
  value: writeEvent(event, header),
});

export const writeBatch = (batch: tracking.Batch): Uint8Array =>
  encodeMessage(batch, tracking.writeBatch);
