/*
 * Checks that data stored on phones stays readable, using `storedSlices.json` as the sample.
 * `restore` writes slices to the key-value storage and lets a real app store load them. The tests
 * then read the result through selectors or render the pages that show it. Two variants of the
 * sample, one with changed value types and one with renamed fields, check that unusable records
 * are ignored.
 */
import {act, screen} from '@testing-library/react-native';
import {type ComponentType, createElement} from 'react';
import {MessagesScreen} from '#/chat/screens/channel/MessagesScreen';
import {selectFailedMessages, selectMessageDraft} from '#/chat/state/messages/selectors';
import {
  selectHasTournamentFeedbackAsked,
  selectHasVotedMission,
} from '#/core/memory/cacheComponents';
import {selectCurrentGame} from '#/core/memory/currentGame';
import {selectDominantColor} from '#/core/memory/dominantColor';
import {selectDraft} from '#/core/memory/drafts';
import {PostScreen} from '#/feed/comments/PostScreen';
import {CreatePostScreen} from '#/feed/composer/CreatePostScreen';
import {makePostInteractionId} from '#/feed/data/ids';
import {selectUnsentPost} from '#/feed/data/unsentPosts';
import {keyValueStorage} from '#/platform/keyValueStorage';
import {selectNotificationPermissionsAsked} from '#/push/permissionSlice';
import {
  selectAppLaunchCount,
  selectIsUserEnjoyingApp,
  selectIsUserRateApp,
} from '#/shell/rating/slice';
import {selectAwaitedJoinQueues} from '#/tournaments/data/joinQueue/selectors';
import {SearchFriendsScreen} from '#/users/friends/SearchFriendsScreen';
import {GlobalSearch} from '#/users/search/GlobalSearchScreen';
import {renderInApp} from '../../tests/renderInApp';
import {createAppStore} from './createAppStore';
import {PERSISTED_SLICES, type RootState} from './rootReducer';
import storedSlices from './storedSlices.json';

jest.mock('#/platform/video', () => ({}));

/** Starts the app's store on a phone that contains these slices, and returns the restored state. */
async function restore(slices: object): Promise<RootState> {
  // The slices have to be in the storage before the store is created, because the store restores
  // its state from there. Each one is stored as JSON under its own name.
  for (const [name, slice] of Object.entries(slices))
    await keyValueStorage.set(name, JSON.stringify(slice));
  const {store, persistor} = createAppStore();
  // Restoring is asynchronous. Without this wait, the returned state might not contain the stored
  // data yet.
  await persistor.restored;
  return store.getState();
}

// If this test fails, players would lose data with the next update. Don't repair the test by changing
// existing data in `storedSlices.json`, because phones contain data in exactly this format.
test('restores all data that the app has stored', async () => {
  // The order counts too. A newly persisted slice fails here until the sample has an entry for it
  // at the same position.
  expect(Object.keys(storedSlices)).toEqual(PERSISTED_SLICES);
  const state = await restore(storedSlices);
  expect(selectAppLaunchCount(state)).toBe(4);
  expect(selectIsUserEnjoyingApp(state)).toBe(true);
  expect(selectIsUserRateApp(state)).toBe(true);
  expect(selectAwaitedJoinQueues(state)).toEqual(['cup']);
  expect(selectHasTournamentFeedbackAsked(state, {championshipId: 'cup'})).toBe(1798702806346);
  expect(selectHasVotedMission(state, {currentGame: 'siege'})).toBe(1798702806346);
  expect(selectCurrentGame(state)).toBe('siege');
  expect(selectDominantColor(state, {source: 'siege.jpg'})).toBe('#1a2b3c');
  expect(selectNotificationPermissionsAsked(state)).toBe(true);
  expect(selectMessageDraft(state, {channelId: 'ann'})).toBe('To be continued');
  expect(state.owner.guid).toBe('me');

  // Read single fields, as the app does. Whole records are restored unchanged, so they would still be
  // equal after a field was renamed in the code, although the app could no longer find its value.
  const team = selectDraft(state, 'createTeam');
  expect([team?.name, team?.tag]).toEqual(['Late Shift', 'LATE']);
  const lineup = selectDraft(state, 'lineUp cup team');
  expect([lineup?.leader, lineup?.roster]).toEqual(['me', ['me', 'ann']]);
  expect([lineup?.coaches, lineup?.substitutes]).toEqual([[], ['cem']]);
  expect(selectDraft(state, 'results match')?.[1]?.faction1?.score).toBe(13);
  expect(selectDraft(state, 'settings email')?.email).toBe('me@example.com');
  const post = selectUnsentPost(state);
  expect([post?.mentions[0]?.nickname, post?.references[0]?.type]).toEqual(['Ann', 'embed']);
  const comment = selectUnsentPost(state, 'other post');
  expect([comment?.requestId, comment?.since]).toEqual(['3', 1798702806346]);
  expect(comment?.pictureUri).toBe('file:///picture.jpg');
  const messages = selectFailedMessages(state, {channelId: 'ann'});
  expect([messages?.[3]?.from, messages?.[3]?.after]).toEqual(['me', '1798701868102000']);
  expect([messages?.[4]?.uploadId, messages?.[4]?.previewUri]).toEqual([
    'picture',
    'file:///picture.jpg',
  ]);
});

test('ignores records whose fields have another type', async () => {
  // Replaces string values with the number 0. Keys are kept, because a colon follows them and the
  // pattern requires a comma or closing bracket: `{"guid":"me"}` becomes `{"guid":0}`. Values that
  // already are numbers or booleans stay the same.
  const withNumbers = JSON.stringify(storedSlices).replace(/"[^"]*"(?=[,}\]])/g, '0');
  const state = await restore(JSON.parse(withNumbers));
  const {awaitedJoinQueues, currentGame, dominantColor, messageDraft} = state;
  expect([awaitedJoinQueues.entity, currentGame.entity]).toEqual([[], {}]);
  expect([dominantColor.entities, messageDraft.entities]).toEqual([{}, {}]);
  // The entry for the channel 'ann' remains, but its messages are dropped.
  expect([state.localMessages, state.recentSearch.globalSearch]).toEqual([{ann: {}}, []]);
  // Compares only the names of the drafts that are left, not their contents.
  expect(Object.keys(state.drafts.kept)).toEqual(['lineUp cup team', 'results match']);
});

// Each text comes from the sample and has to appear exactly once on its page.
describe.each<[page: string, Screen: unknown, params: object, text: string | RegExp]>([
  ['"Create post"', CreatePostScreen, {}, /^Scrims at nine @Ann/],
  ['a post', PostScreen, {id: 'post', feedId: 'feed'}, 'What a round'],
  ['a chat', MessagesScreen, {channelId: 'ann'}, 'Lost on the way'],
  ['the search', GlobalSearch, {}, 'Five Alive'],
  ['the search for friends', SearchFriendsScreen, {}, 'Ann'],
])('the page of %s', (_, Screen, params, text) => {
  async function openPage(slices: object) {
    // `posts` is taken out so that a loaded post can be added to it below, while its other
    // restored fields are kept.
    const {posts, ...state} = await restore(slices);
    const post = {
      posts: {post: {id: 'post'}},
      postInteractions: {[makePostInteractionId({postId: 'post', feedId: 'feed'})]: {}},
    };
    renderInApp(createElement(Screen as ComponentType<{route: object}>, {route: {params}}), {
      state: {...state, session: {guid: 'me'} as never, posts: {...posts, ...post}},
    });
    // Lets pending promises and the updates they cause finish before the page is searched.
    await act(async () => undefined);
    // A stored text can be the value of an input or plain text, so both are counted. The
    // `queryAll` functions return an empty list if nothing matches, which lets a test expect 0.
    return screen.queryAllByDisplayValue(text).length + screen.queryAllByText(text).length;
  }

  test('shows what the app has stored', async () => {
    expect(await openPage(storedSlices)).toBe(1);
  });

  test('opens without stored records whose fields have another name', async () => {
    // Renames only keys, because the pattern includes the colon: `"body":` becomes `"old_body":`.
    // The page has to render without the text instead of throwing.
    const json = JSON.stringify(storedSlices).replace(/"(body|item|guid)":/g, '"old_$1":');
    expect(await openPage(JSON.parse(json))).toBe(0);
  });
});
