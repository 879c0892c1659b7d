/*
 * Runs VideoEmbed against a real Redux store, with the native player, the embedded page and the
 * engagement call mocked. `setUp` renders the embeds, `respond` stores a loaded video, and
 * pressing Play mounts the player, whose event handlers land in `mockPlayer`. The tests then call
 * these handlers as the player would, so the order must be respond, press Play, send events.
 * `mockPlayer` is shared by the tests and isn't reset between them.
 */
import {configureStore, type Middleware} from '@reduxjs/toolkit';
import {act, fireEvent, screen} from '@testing-library/react-native';
import {Provider} from 'react-redux';
import {interact} from '#/analytics/engagement';
import {mixpanelService} from '#/analytics/product/mixpanelService';
import {rootReducer} from '#/app/rootReducer';
import {fetchEmbedFailure, fetchEmbedSuccess} from '#/embeds/data/requests';
import type {EmbedData} from '#/embeds/data/types';
import type {VideoEvents} from '#/platform/video';
import {dismissOverlays} from '#/ui/overlays';
import {render} from '#/ui/testing/render';
import VideoEmbed from './VideoEmbed';

/**
 * Keep the "mock" prefix. Jest hoists `jest.mock` calls above the imports and rejects factories
 * that use other outer variables.
 */
let mockPlayer: VideoEvents = {};
jest.mock('#/platform/video', () => ({
  useVideo: (_url: string, _from: number, events: VideoEvents) => {
    // Each render replaces the handlers, so a test calls those of the latest render.
    mockPlayer = events;
  },
  VideoSurface: () => null,
}));
jest.mock('#/platform/EmbeddedPage', () => ({EmbeddedPage: () => null}));
// Must return a promise, because `useVideoTracking` calls `.catch` on the result.
jest.mock('#/analytics/engagement', () => ({interact: jest.fn(async () => undefined)}));
jest.mock('@react-navigation/native', () => ({
  ...jest.requireActual('@react-navigation/native'),
  useNavigation: () => ({}),
  useIsFocused: () => true,
}));

const LINK = 'https://zelvan.test/videos/1';
const META = {requestId: `embed_${LINK}`, parameters: [{url: LINK}]};
/**
 * The platform "zelvan" selects the native player. Any other value leads to `WebViewVideo`.
 */
const VIDEO: EmbedData = {
  id: 'v1',
  platform: 'zelvan',
  url: 'https://cdn.test/1.mp4',
  preview_image: 'https://cdn.test/1.jpg',
  entity: {id: 'u1', name: 'ace', type: 'user'},
};

/**
 * `count` can be at most 2, the number of keys below. Both embeds show the same link.
 */
function setUp(conversionPoint?: string, count = 1) {
  const requests: string[] = [];
  // Notes the type of each action that passes through, so that a test can count requests.
  const listen: Middleware = () => next => action => {
    requests.push((action as {type: string}).type);
    return next(action);
  };
  const store = configureStore({
    reducer: rootReducer,
    middleware: getDefault => getDefault({serializableCheck: false}).concat(listen),
  });
  const track = jest.spyOn(mixpanelService, 'track').mockReturnValue(undefined);
  render(
    <Provider store={store}>
      {['a', 'b'].slice(0, count).map(key => (
        <VideoEmbed key={key} referenceUrl={LINK} conversionPoint={conversionPoint} />
      ))}
    </Provider>,
  );
  const respond = (data: EmbedData) =>
    act(() => void store.dispatch(fetchEmbedSuccess({data}, META)));
  return {store, track, respond, requests};
}

const progress = (currentTime: number) =>
  act(() => mockPlayer.onProgress?.({currentTime, seekableDuration: 12.2, playableDuration: 4.4}));

// Clears the recorded calls but keeps the implementations, so `interact` still returns a promise.
// Otherwise, the calls of one test would count in the next.
beforeEach(() => jest.clearAllMocks());

test('tracks at each pause which part was watched since the previous one', () => {
  const {track, respond} = setUp('post');
  respond(VIDEO);
  fireEvent.press(screen.getByLabelText('Play'));
  expect(track).not.toHaveBeenCalled();
  // The first progress event sends the impression: 12.2 seconds round to a length of 12, and 4.4
  // buffered seconds to 4000 ms. The second one sends nothing.
  progress(0.2);
  progress(0.4);
  // Each pause starts the next part: 0 to 3, 3 to 6, then 6 to 12 after rounding. A quarter lasts
  // 12 / 4 = 3 seconds, so the pause at 3 just completes the first one.
  for (const position of [3, 6.4, 12.2]) act(() => mockPlayer.onPause?.(position));
  // The end of the video brings back the poster, without which there would be no Play button to
  // press.
  act(() => mockPlayer.onEnd?.());
  fireEvent.press(screen.getByLabelText('Play'));
  // Moves the start of the next part back from 12.2 to 0.3, which is rounded to 0.
  progress(0.3);
  act(() => mockPlayer.onPause?.(2));

  const events = track.mock.calls.map(([name, properties]) => ({name, ...properties}));
  expect(events).toMatchObject([
    {
      name: 'video_impression',
      start_time: 0,
      video_length: 12,
      buffering_time_ms: 4000,
      videoId: 'v1',
      creatorName: 'ace',
      conversion_point: 'post',
    },
    {
      name: 'video_watched',
      start_time: 0,
      end_time: 3,
      view_time: 3,
      view_q1: true,
      view_q2: false,
    },
    {start_time: 3, end_time: 6, view_q2: true, view_q3: false},
    {start_time: 6, end_time: 12, view_q3: true, view_q4: true},
    {start_time: 0, end_time: 2, view_time: 2},
  ]);
  // Two plays count as one watch, since the tracking hook stays mounted while the poster is shown.
  expect(jest.mocked(interact).mock.calls).toEqual([
    [{entity: {id: 'v1', type: 'video'}, action: {type: 'watch'}, referrerId: 'zelvan'}],
  ]);

  act(() => mockPlayer.onError?.(new Error('codec')));
  expect(screen.getByText('Playback error. Please try again later.')).toBeTruthy();
});

test('tracks nothing without a conversion point', () => {
  const {track, respond} = setUp();
  respond(VIDEO);
  fireEvent.press(screen.getByLabelText('Play'));
  progress(1);
  act(() => mockPlayer.onPause?.(1));
  expect(track).not.toHaveBeenCalled();
  expect(interact).not.toHaveBeenCalled();
});

test('closes the player of another website when overlays are dismissed', () => {
  const {respond} = setUp();
  respond({...VIDEO, platform: 'clips', url_embed: 'https://clips.test/1'});
  fireEvent.press(screen.getByLabelText('Play'));
  expect(screen.queryByLabelText('Play')).toBeNull();
  act(dismissOverlays);
  expect(screen.getByLabelText('Play')).toBeTruthy();
});

test('sends one request for two embeds of a link, and shows its failure in both', () => {
  const {store, requests} = setUp('post', 2);
  expect(requests.filter(type => type === 'FETCH_EMBED_REQUEST')).toHaveLength(1);
  act(() => void store.dispatch(fetchEmbedFailure(new Error('down'), META)));
  expect(screen.getAllByText(/loading embedded content/)).toHaveLength(2);
  // The count is still 1, so the failure didn't make either embed send the request again.
  expect(requests.filter(type => type === 'FETCH_EMBED_REQUEST')).toHaveLength(1);
});

test('resets the error and the tracked impression when a row shows another video', () => {
  const {store, track, respond} = setUp('post');
  respond(VIDEO);
  fireEvent.press(screen.getByLabelText('Play'));
  progress(1);
  act(() => mockPlayer.onError?.(new Error('codec')));

  const url = `${LINK}2`;
  // The key "a" is the same as in `setUp`, so React keeps the `VideoEmbed`. Only the changed
  // `referenceUrl`, which is the key of the inner component, resets the state.
  screen.rerender(
    <Provider store={store}>
      {[<VideoEmbed key="a" referenceUrl={url} conversionPoint="post" />]}
    </Provider>,
  );
  const meta = {requestId: `embed_${url}`, parameters: [{url}]};
  act(() => void store.dispatch(fetchEmbedSuccess({data: {...VIDEO, id: 'v2'}}, meta)));
  // Finding this button also shows that the second video didn't start by itself.
  fireEvent.press(screen.getByLabelText('Play'));
  progress(1);
  expect(screen.queryByText(/Playback error/)).toBeNull();
  expect(track).toHaveBeenLastCalledWith(
    'video_impression',
    expect.objectContaining({videoId: 'v2'}),
  );
});
