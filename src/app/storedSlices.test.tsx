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
  for (const [name, slice] of Object.entries(slices))
    await keyValueStorage.set(name, JSON.stringify(slice));
  const {store, persistor} = createAppStore();
  await persistor.restored;
  return store.getState();
}

// If this test fails, players would lose data with the next update. Don't repair the test by changing
// existing data in `storedSlices.json`, because phones contain data in exactly this format.
test('restores all data that the app has stored', async () => {
  const state = await restore(storedSlices);
  const {name, tag} = selectDraft(state, 'createTeam') ?? {};
  const {leader, roster, coaches, substitutes} = selectDraft(state, 'lineUp cup team') ?? {};
  const {mentions, references} = selectUnsentPost(state) ?? {};
  const comment = selectUnsentPost(state, 'other post');
  const {3: message, 4: picture} = selectFailedMessages(state, {channelId: 'ann'}) ?? {};
  expect(Object.keys(storedSlices)).toEqual(PERSISTED_SLICES);
  expect([
    [selectAppLaunchCount(state), selectIsUserEnjoyingApp(state), selectIsUserRateApp(state)],
    selectAwaitedJoinQueues(state),
    selectHasTournamentFeedbackAsked(state, {championshipId: 'cup'}),
    selectHasVotedMission(state, {currentGame: 'siege'}),
    selectCurrentGame(state),
    selectDominantColor(state, {source: 'siege.jpg'}),
    selectNotificationPermissionsAsked(state),
    state.owner.guid,
    [name, tag],
    [leader, roster, coaches, substitutes],
    selectDraft(state, 'results match')?.[1]?.faction1?.score,
    selectDraft(state, 'settings email')?.email,
    [mentions?.[0]?.nickname, references?.[0]?.type],
    [comment?.requestId, comment?.pictureUri, comment?.since],
    [message?.from, message?.after],
    [picture?.uploadId, picture?.previewUri],
    selectMessageDraft(state, {channelId: 'ann'}),
  ]).toEqual([
    [4, true, true],
    ['cup'],
    1798702806346,
    1798702806346,
    'siege',
    '#1a2b3c',
    true,
    'me',
    ['Late Shift', 'LATE'],
    ['me', ['me', 'ann'], [], ['cem']],
    13,
    'me@example.com',
    ['Ann', 'embed'],
    ['3', 'file:///picture.jpg', 1798702806346],
    ['me', '1798701868102000'],
    ['picture', 'file:///picture.jpg'],
    'To be continued',
  ]);
});

test('ignores records whose fields have another type', async () => {
  const withNumbers = JSON.stringify(storedSlices).replace(/"[^"]*"(?=[,}\]])/g, '0');
  const state = await restore(JSON.parse(withNumbers));
  const {awaitedJoinQueues, currentGame, dominantColor, messageDraft} = state;
  expect([awaitedJoinQueues.entity, currentGame.entity]).toEqual([[], {}]);
  expect([dominantColor.entities, messageDraft.entities]).toEqual([{}, {}]);
  expect([state.localMessages, state.recentSearch.globalSearch]).toEqual([{ann: {}}, []]);
  expect(Object.keys(state.drafts.kept)).toEqual(['lineUp cup team', 'results match']);
});

describe.each<[page: string, Screen: unknown, params: object, text: string | RegExp]>([
  ['"Create post"', CreatePostScreen, {}, /^Scrims at nine @Ann/],
  ['a post', PostScreen, {id: 'post', feedId: 'feed'}, 'What a round'],
  ['a chat', MessagesScreen, {channelId: 'ann'}, 'Lost on the way'],
  ['the search', GlobalSearch, {}, 'Five Alive'],
  ['the search for friends', SearchFriendsScreen, {}, 'Ann'],
])('the page of %s', (_, Screen, params, text) => {
  async function openPage(slices: object) {
    const {posts, ...state} = await restore(slices);
    const post = {
      posts: {post: {id: 'post'}},
      postInteractions: {[makePostInteractionId({postId: 'post', feedId: 'feed'})]: {}},
    };
    renderInApp(createElement(Screen as ComponentType<{route: object}>, {route: {params}}), {
      state: {...state, session: {guid: 'me'} as never, posts: {...posts, ...post}},
    });
    await act(async () => undefined);
    return screen.queryAllByDisplayValue(text).length + screen.queryAllByText(text).length;
  }

  test('shows what the app has stored', async () => {
    expect(await openPage(storedSlices)).toBe(1);
  });

  test('opens without stored records whose fields have another name', async () => {
    const json = JSON.stringify(storedSlices).replace(/"(body|item|guid)":/g, '"old_$1":');
    expect(await openPage(JSON.parse(json))).toBe(0);
  });
});
