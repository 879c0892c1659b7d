/*
 * Tests the stored metadata from end to end: each state is built by the real reducer from a
 * success action and then read through the selectors. The last two tests check helpers of the
 * video player, which add autoplay parameters to a URL and turn a position into watched quarters.
 */
import type {RootState} from '#/app/rootReducer';
import {getIframeUrl} from '../video/getIframeUrl';
import {getWatchedQuarter} from '../video/getWatchedQuarter';
import {fetchEmbedSuccess} from './requests';
import * as select from './selectors';
import {embedsReducer} from './slice';
import type {EmbedRecord} from './types';

const LINK = {url: 'https://a.test/x'};

/** Returns the state after this metadata was loaded for the link. */
function createState(record: EmbedRecord) {
  const embeds = embedsReducer({}, fetchEmbedSuccess(record, {parameters: [LINK]}));
  return {embeds} as RootState;
}

test('stores metadata under the requested link', () => {
  // The record's own `url` differs from the requested one, so a lookup by the wrong key would fail
  // here.
  const state = createState({url: 'https://a.test/canonical', internal: true});
  expect(select.selectEmbedUrl(state, LINK)).toBe('https://a.test/canonical');
  // The `internal` flag alone isn't enough, because this record has no `data`.
  expect(select.selectIsInternalEmbed(state, LINK)).toBe(false);
  // URLs are compared exactly, so a trailing slash already makes a different key.
  expect(select.selectEmbedTitle(state, {url: 'https://a.test/x/'})).toBeUndefined();
});

test('returns the members of hubs, and the slots and start of tournaments', () => {
  const counts = {current_player_joined: 5, slot: 16, start_date: 7};
  const read = (data_type: string) => {
    // Both kinds get the same three fields, so a false can only come from the check of
    // `data_type`, not from a missing value.
    const state = createState({data: {data_type, ...counts}});
    return [
      select.selectInternalEmbedCurrentPlayerJoined(state, LINK),
      select.selectInternalEmbedSlot(state, LINK),
      select.selectInternalEmbedStartDate(state, LINK),
    ];
  };
  expect(read('hub')).toEqual([5, false, false]);
  expect(read('tournament')).toEqual([false, 16, 7]);
});

test('uses the embeddable URL of a video that has no other URL', () => {
  const state = createState({data: {url: null, url_embed: 'https://b.test/player'}});
  expect(select.selectVideoEmbedUrl(state, LINK)).toBe('https://b.test/player');
  expect(select.selectVideoEmbedEntityName(state, LINK)).toBeUndefined();
});

test.each([
  [
    'https://player.twitch.tv/?video=1',
    '&autoplay=true&muted=false&parent=zelvan.test&migration=true',
  ],
  ['https://medal.tv/clip/1', '?autoplay=1&muted=0&loop=0'],
  ['https://www.youtube.com/embed/1', '?autoplay=1'],
  ['https://www.youtube.com/embed/1?autoplay=0', ''],
  ['https://clips.test/1', '?autoplay=true&muted=false'],
])('adds the parameters for autoplay to %s', (url, added) => {
  // The domain must be set before the call, because the Twitch case expects its host, without the
  // scheme, as `parent`.
  Object.assign(globalThis, {_ZELVAN_DOMAIN_: 'https://zelvan.test'});
  expect(getIframeUrl(url, true)).toBe(url + added);
});

// A quarter counts once its end is reached: 8.9 of 12 seconds is just short of 9, so only two
// count. A position past the end, or a duration of 0, counts as all four.
test.each([
  [2, 12, 0],
  [3, 12, 1],
  [8.9, 12, 2],
  [12, 12, 4],
  [99, 12, 4],
  [0, 0, 4],
])('at %d of %d seconds, %d quarters are watched', (position, duration, quarters) => {
  const seen = Object.values(getWatchedQuarter(position, duration));
  expect(seen).toEqual([1, 2, 3, 4].map(quarter => quarter <= quarters));
});
