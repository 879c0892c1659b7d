/*
 * Passes events through the binary encoding and back, so that the expectations show what a
 * receiver can read, and checks how route params and share methods are converted beforehand.
 */
import {decodeEvent} from '#sandbox/trackedEvents';
import {type TrackingEnvelope, writeEvent} from '../schema/messages';
import {prepareTrackingParameters, ScreenViewEvent} from './screenViews';
import {getActionTypeValue, ShareEvent} from './share';

/** Returns the fields that the tracking service receives. */
function encodeAndDecode(event: TrackingEnvelope) {
  const header = {event_id: '', event_timestamp: {seconds: 0, nanos: 0}};
  const bytes = writeEvent(event, {...header, tracking_session_id: '', user_id: ''});
  // Drops the header's timestamp, so that the expectations list only the event's own fields.
  const {event_timestamp, ...message} = decodeEvent(event.type, bytes);
  return message;
}

test('adds the declared route params to a screen view', () => {
  const view = (params: object) =>
    encodeAndDecode(
      ScreenViewEvent({screen: 'Cup', parameters: prepareTrackingParameters(params)}),
    );
  // Maps route params to event fields: `id: 'cup'` becomes `championshipId`, which is sent as
  // `championship_id`.
  const declared = {id: 'championshipId', selectedGame: 'gameId'};

  expect(view({id: 'cup'})).toEqual({screen: 'Cup'});
  expect(view({id: 'cup', selectedGame: '', trackingParameters: declared})).toEqual({
    screen: 'Cup',
    parameters: {championship_id: 'cup'},
  });
  // Declared params without values still produce an empty object, whereas a route that declares
  // none has no `parameters` at all.
  expect(view({trackingParameters: declared})).toEqual({screen: 'Cup', parameters: {}});
});

// Names are case-sensitive. An unknown method gives null, which must stay distinct from AirDrop's
// valid 0.
test.each([
  ['com.apple.UIKit.activity.PostToFacebook', 4],
  ['postToFacebook', 4],
  ['CopyToPasteboard', 1],
  ['AirDrop', 0],
  ['SaveToCameraRoll', 10],
  ['PostToInstagram', null],
  ['POSTTOFACEBOOK', null],
  ['', null],
  [undefined, null],
])('converts the share method %s', (activity, value) =>
  expect(getActionTypeValue(activity)).toBe(value),
);

test('distinguishes between empty and missing content of a share', () => {
  expect(encodeAndDecode(ShareEvent({platform: 0, content: {url: ''}}))).toEqual({content: {}});
  // The decoder returns the enum's name instead of its number, and a null field is left out.
  expect(encodeAndDecode(ShareEvent({platform: 1, action: null}))).toEqual({platform: 'IOS'});
});
