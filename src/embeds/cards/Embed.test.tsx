/*
 * Renders link cards on a prepared store state and checks what they show, which presses open a
 * link and when metadata is requested again. Most tests use `renderEmbed`, which stores a record
 * and its request under keys made from `LINK`, so that `Embed` finds both without a network call.
 * The tests of reconnects and sensitive images render their own elements, because they need two
 * cards or a change of props.
 */
import {act, fireEvent, screen, waitFor} from '@testing-library/react-native';
import {View} from 'react-native';
import {realtimeResumed} from '#/core/device/resumeCount';
import {NotFoundError} from '#/core/rest/errors';
import {makeResizedImageURL} from '#/embeds/data/makeResizedImageURL';
import {FETCH_EMBED_REQUEST} from '#/embeds/data/requests';
import type {EmbedRecord} from '#/embeds/data/types';
import {links} from '#/platform/links';
import {renderInApp} from '../../../tests/renderInApp';
import {Embed} from './Embed';
import {ImageEmbed} from './ImageEmbed';

const LINK = 'https://a.test/page';

/**
 * The request defaults to an empty object because `Embed` treats a missing request as loading. An
 * empty one is neither fetching nor failed, so the card appears at once. The returned mock records
 * what the card tracks.
 */
function renderEmbed(embed: EmbedRecord | undefined, request: object = {}, compact = false) {
  const track = jest.fn();
  const state = {embeds: {[LINK]: embed}, requests: {[`embed_${LINK}`]: request}};
  renderInApp(<Embed referenceUrl={LINK} compact={compact} trackEmbedPressed={track} />, {
    state,
  } as never);
  return track;
}

// `canOpen` accepts everything here, so only the scheme check in `openEmbedLink` can stop the
// `tel:` link. The second card has an `http:` player URL, so its play button must open the page
// instead of a player.
test('opens only web pages, and plays no video from an unencrypted URL', async () => {
  jest.spyOn(links, 'canOpen').mockResolvedValue(true);
  const open = jest.spyOn(links, 'open').mockResolvedValue();
  const video = {html_is_video: true, image: 'https://a.test/a.jpg', mobile_url: 'http://a.test/p'};

  const trackCall = renderEmbed({...video, url: 'tel:112', title: 'Call'});
  fireEvent.press(screen.getByText('Call'));
  const track = renderEmbed({...video, url: LINK});
  fireEvent.press(screen.getByLabelText('Play'));

  // Opening is asynchronous, because `openEmbedLink` first awaits the check of the URL. Comparing
  // the whole list of calls also proves that the `tel:` press opened nothing.
  await waitFor(() => expect(open.mock.calls).toEqual([[LINK]]));
  expect(track.mock.calls).toEqual([['play', LINK]]);
  expect(trackCall).not.toHaveBeenCalled();
});

// The host `a.test` gives the site name `a`. Only `A` matches it when lowercased, and it keeps its
// own spelling; the other names give way to the host.
test.each([
  ['zelvan.com', 'a.test'],
  ['ZELVAN', 'a.test'],
  [undefined, 'a.test'],
  ['A', 'A'],
])('shows a website that calls itself %j as %j', (provider_name, shown) => {
  renderEmbed({url: LINK, title: 'Log in', provider_name});
  expect(screen.getByText(shown)).toBeOnTheScreen();
  // For a missing name, `String` gives "undefined", so this also checks that the card doesn't
  // print that word.
  if (provider_name !== shown) expect(screen.queryByText(String(provider_name))).toBeNull();
});

// The metadata has `null` here, which default parameters don't replace. `Embed` must therefore
// fill in the link with `||` before it renders the card.
test('opens the original link if the metadata contains no URL', async () => {
  jest.spyOn(links, 'canOpen').mockResolvedValue(true);
  const open = jest.spyOn(links, 'open').mockResolvedValue();
  const silent = {url: null, description: null, icon: null, provider_name: null, data: null};
  renderEmbed({...silent, title: 'News'} as never);
  expect(screen.getByText('a.test')).toBeOnTheScreen();
  fireEvent.press(screen.getByText('News'));
  await waitFor(() => expect(open).toHaveBeenLastCalledWith(LINK));
});

// The compact form falls back to the link after a failure, while the full card disappears.
test('shows the link in the compact form while it loads and after a failure', () => {
  renderEmbed(undefined, {isFetching: true}, true);
  expect(screen.getByText('Loading...')).toBeOnTheScreen();
  renderEmbed(undefined, {error: 'gone'}, true);
  expect(screen.getByText(LINK)).toBeOnTheScreen();
  renderEmbed(undefined, {error: 'gone'});
  expect(screen.queryByText(LINK)).toBeNull();
});

// Both cards share one entry in `requests`, so a reconnect must cause one request, not two. The
// stored error alone must not cause a request on mount, hence the check for zero before the
// dispatch.
test.each([
  ['sends a failed request only once again for two embeds of a link', 'lost', 1],
  ['does not retry if the link has no metadata', new NotFoundError(), 0],
])('after a reconnect, %s', (_, error, calls) => {
  const state = {requests: {[`embed_${LINK}`]: {isFetching: false, error}}};
  const cards = (
    <View testID="cards">
      <Embed referenceUrl={LINK} />
      <Embed referenceUrl={LINK} />
    </View>
  );
  const {store, actions} = renderInApp(cards, {state} as never);
  const getRequests = () => actions.filter(({type}) => type === FETCH_EMBED_REQUEST);
  expect(getRequests()).toHaveLength(0);
  act(() => void store.dispatch(realtimeResumed()));
  expect(getRequests()).toHaveLength(calls);
  expect(screen.queryByTestId('cards')).toBeEmptyElement();
});

// Both kinds get the same facts. The hub pattern leaves no room between the members and the prize,
// so it fails if the 16 slots appear there.
test.each([
  ['hub', /^Club.*Hub.*by .*EU·12 members·1,500$/],
  ['championship', /^Club.*Championship.*by .*16 slots·1,500$/],
])('shows the relevant details of a %s', (data_type, expected) => {
  const facts = {region: 'EU', current_player_joined: 12, slot: 16, prize_zelvan_point_total: 1500};
  renderEmbed({internal: true, data: {data_type, name: 'Club', ...facts}});
  expect(screen.getByRole('button')).toHaveTextContent(expected);
});

// The month is zero-based, so 7 is August. `start_date` is in seconds, while the clock is in
// milliseconds. The clock begins 60 seconds before the start and advances by 61, so the mounted
// card must change its text by itself.
test('shows when a tournament starts and, after that, when it started', async () => {
  const start = new Date(2027, 7, 6, 18, 30).getTime();
  jest.useFakeTimers({now: start - 60_000});
  const data = {data_type: 'championship', name: 'Cup', start_date: start / 1000};
  renderEmbed({internal: true, data});
  expect(screen.getByText(/^Starts 6 Aug 18:30/)).toBeOnTheScreen();
  await act(() => jest.advanceTimersByTimeAsync(61_000));
  expect(screen.getByText(/^Started 6 Aug 18:30/)).toBeOnTheScreen();
  jest.useRealTimers();
});

test('reveals a sensitive image only to adults, and reveals no other images', () => {
  const picture = (id: string, isAdult: boolean) => (
    <ImageEmbed id={id} url={LINK} sensitiveContent canSeeSensitiveContent={isAdult} />
  );
  const {rerender} = renderInApp(picture('a', false));
  // This press must reveal nothing. Otherwise, "See image" would already be gone when the same
  // picture is rendered for an adult below.
  fireEvent.press(screen.getByText(/under 18/));
  expect(screen.queryByLabelText('Image')).toBeNull();

  rerender(picture('a', true));
  fireEvent.press(screen.getByText('See image'));
  expect(screen.getByLabelText('Image')).toBeOnTheScreen();
  rerender(picture('b', true));
  expect(screen.queryByLabelText('Image')).toBeNull();
  // The change of picture remounted the component, so the image can only still be revealed because
  // the store remembers it.
  rerender(picture('a', true));
  expect(screen.getByLabelText('Image')).toBeOnTheScreen();
});

test('keeps the query of an image URL when resizing the image', () => {
  expect(makeResizedImageURL(`${LINK}?v=2`, 'medium')).toMatch(/\?v=2&action=fit&width=400/);
});
