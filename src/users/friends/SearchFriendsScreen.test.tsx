/*
 * Checks that adding a person who has already sent a request accepts that request. The session
 * state names Ann as a pending sender, and the adapter records what the screen sends.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {RootState} from '#/app/rootReducer';
import {addFriendsRecentSearch} from '#/core/memory/recentSearch';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../tests/renderInApp';
import {SearchFriendsScreen} from './SearchFriendsScreen';

test('accepts an existing friend request instead of sending a new one', async () => {
  const sent: unknown[] = [];
  zelvanApi.setAdapter(async config => {
    // GET requests are left out, so `sent` holds only the changes.
    if (config.method !== 'get') sent.push([config.method, JSON.parse(config.data)]);
    const data = {payload: {users: ['ann']}};
    return {data, status: 200, statusText: '', headers: {}, config};
  });
  const session = {guid: 'me', pending_friend_requests: ['ann']};
  const {store} = renderInApp(
    <SearchFriendsScreen {...({route: {}} as ScreenProps<'SearchFriends'>)} />,
    {state: {session} as unknown as Partial<RootState>},
  );
  // With no query typed, the screen lists recent searches, so this puts Ann and her button on it.
  await act(async () => void store.dispatch(addFriendsRecentSearch({guid: 'ann'})));
  await act(async () => fireEvent.press(screen.getByText('Accept')));
  expect(sent).toEqual([['put', {action: 'accept', users: ['ann']}]]);
  expect(screen.queryByText('Accept')).toBeNull();
});
