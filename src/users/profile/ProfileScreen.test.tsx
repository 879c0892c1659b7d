/*
 * Renders the profile screen and its menu against fake API adapters, and checks what is visible
 * while requests are pending, after they fail and after they are repeated. The first two tests
 * hold back responses: the adapter puts a resolver into `answers`, and the test settles the oldest
 * one with `answer`. The length of `answers` is therefore the number of requests still waiting.
 */
import {act, fireEvent, screen, waitFor} from '@testing-library/react-native';
import type {ReactNode} from 'react';
import {StyleSheet, Text} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import {realtimeResumed} from '#/core/device/resumeCount';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../tests/renderInApp';
import {ProfileActionSheet} from './ProfileActionSheet';
import {ProfileScreen} from './ProfileScreen';

interface FeedProps {
  shouldFetchPosts: boolean;
  /** The requests that pull to refresh repeats in addition to the posts. */
  headerRequest: {revalidate: (options: {force: true}) => void};
  ListHeaderComponent: ReactNode;
}
/**
 * The text reveals whether the screen lets the feed fetch posts, and pressing it acts as pull to
 * refresh.
 */
const mockFeed = ({shouldFetchPosts, headerRequest, ListHeaderComponent}: FeedProps) => (
  <>
    {ListHeaderComponent}
    <Text onPress={() => headerRequest.revalidate({force: true})}>
      {shouldFetchPosts ? 'Some posts' : 'No posts'}
    </Text>
  </>
);
// Jest hoists this call above the imports and lets the factory refer to outer variables only if
// their names start with `mock`. The arrow function delays reading `mockFeed` until the first
// render, when the constant is initialized.
jest.mock('#/feed/home/Feed', () => ({Feed: (props: FeedProps) => mockFeed(props)}));

test('shows posts once the block status is loaded, and keeps them during every refetch', async () => {
  const answers: ((isUp: boolean) => void)[] = [];
  zelvanApi.setAdapter(async config => {
    if (config.url?.endsWith('/block-status')) {
      const isUp = await new Promise<boolean>(resolve => answers.push(resolve));
      if (isUp) return {data: {payload: []}, status: 200, statusText: '', headers: {}, config};
    }
    // Reached by every other request, and by a block status that was answered with `false`.
    throw new Error('down');
  });
  const state = {session: {guid: 'me'}} as unknown as Partial<RootState>;
  const props = {route: {params: {id: 'you'}}} as ScreenProps<'User'>;
  const {store} = renderInApp(<ProfileScreen {...props} />, {state});
  const answer = (isUp: boolean) => act(async () => answers.shift()?.(isUp));

  await act(async () => {});
  expect(screen.getByText('No posts')).toBeOnTheScreen();
  await answer(true);
  await act(async () => fireEvent.press(screen.getByText('Some posts')));
  // Proves that the refetch is really pending. Otherwise, the next check wouldn't test anything.
  expect(answers).toHaveLength(1);
  expect(screen.getByText('Some posts')).toBeOnTheScreen();
  // The refetch fails, but the earlier result still counts as a known block status.
  await answer(false);
  expect(screen.getByText('Some posts')).toBeOnTheScreen();

  // After a disconnection, refetch the block status, because the user might have been blocked on
  // another device.
  await act(async () => void store.dispatch(realtimeResumed()));
  // The previous resolver was removed when it was answered, so this one belongs to a new request.
  expect(answers).toHaveLength(1);
});

test('shows a name that only the full record has, and the follow state after a retry', async () => {
  // Answering with `undefined` makes the request fail. A boolean becomes the follow state.
  const answers: ((following?: boolean) => void)[] = [];
  zelvanApi.setAdapter(async config => {
    if (!config.baseURL?.endsWith('/followship')) throw new Error('down');
    const following = await new Promise<boolean | undefined>(resolve => answers.push(resolve));
    if (following === undefined) throw new Error('down');
    const data = {payload: {id: 'you', following, followersCount: 1}};
    return {data, status: 200, statusText: '', headers: {}, config};
  });
  // The summary has no nickname, so the screen must take the name from the full record in `users`.
  const state = {
    session: {guid: 'me'},
    users: {entities: {you: {guid: 'you', nickname: 'Ann'}}, requests: {}},
    userSummaries_next: {entities: {you: {id: 'you'}}, requests: {}, pendingIds: {}},
  } as unknown as Partial<RootState>;
  const props = {route: {params: {id: 'you'}}} as ScreenProps<'User'>;
  renderInApp(<ProfileScreen {...props} />, {state});
  const answer = async (following?: boolean) => {
    await waitFor(() => expect(answers).toHaveLength(1));
    // The follow state is unknown before each answer, so the button must not claim that the user
    // isn't followed. The match is exact and wouldn't find "Following".
    expect(screen.queryByText('Follow')).toBeNull();
    await act(async () => answers.shift()?.(following));
  };
  await answer();
  expect(screen.getAllByText('Ann').length).toBeGreaterThan(0);
  expect(screen.queryByText('Follow')).toBeNull();
  fireEvent.press(screen.getAllByText('Retry')[0] as never);
  await answer(true);
  expect(await screen.findByText('Following')).toBeOnTheScreen();
});

// The columns after the name are the status for `/users/you`, the friend IDs, whether the user is
// blocked, and whether the menu is expected. Only a 404 removes the profile, and then the menu
// stays just for friends and blocked users.
test.each([
  ['a stranger', 404, [], false, false],
  ['a friend', 404, ['you'], false, true],
  ['a blocked user', 404, [], true, true],
  ['a user who failed to load', 500, [], false, true],
])(
  'shows the right page for %s after a %d response',
  async (_, status, friends_ids, isBlocked, hasMenu) => {
    const block = {blocked: {id: 'you', type: 'user'}, type: 'social'};
    let isBack = false;
    zelvanApi.setAdapter(async config => {
      const response = {data: {}, status, statusText: '', headers: {}, config};
      if (config.url === '/users/you' && isBack)
        return {...response, status: 200, data: {payload: {id: 'you', nickname: 'Ann'}}};
      // The error carries the response, because the screen has to tell a 404 from other failures.
      if (config.url === '/users/you')
        throw Object.assign(new Error('No'), {config, code: 'NO', response});
      const isStatus = config.url?.endsWith('/block-status');
      // These lists succeed but contain no nickname, so a name can come only from `/users/you`.
      if (!isStatus && !config.url?.endsWith('/list')) throw new Error('down');
      return {...response, status: 200, data: {payload: isStatus && isBlocked ? [block] : []}};
    });
    const state = {session: {guid: 'me', friends_ids}} as unknown as Partial<RootState>;
    const props = {route: {params: {id: 'you'}}} as ScreenProps<'User'>;
    const {store} = renderInApp(<ProfileScreen {...props} />, {state});
    const isGone = status === 404;
    if (isGone) expect(await screen.findByText('No longer available')).toBeOnTheScreen();
    // Lets the remaining requests settle, so that the checks for absent elements don't pass too
    // early.
    await act(async () => {});
    expect(screen.queryAllByText('No longer available')).toHaveLength(isGone ? 1 : 0);
    expect(screen.queryAllByTestId('profileNamePlaceholder')).toHaveLength(isGone ? 0 : 1);
    expect(screen.queryAllByRole('button', {name: 'More'})).toHaveLength(hasMenu ? 1 : 0);

    if (!isGone) return;
    // The 404 came from a proxy instead of the API.
    isBack = true;
    // Resuming triggers the background refetch, which now gets a 200 and replaces the "No longer
    // available" page.
    await act(async () => void store.dispatch(realtimeResumed()));
    expect(screen.getAllByText('Ann').length).toBeGreaterThan(0);
  },
);

test('can open the menu of a profile immediately, and keeps the capitals of the name in it', async () => {
  renderInApp(
    <ProfileActionSheet id="you" title="team_Anouk" fadeStyle={{}} shouldOpenInstantly />,
  );
  // Flattens the style first, because it can be a nested array.
  const getTransform = async (text: string) =>
    StyleSheet.flatten((await screen.findByText(text)).props.style).textTransform;
  expect(await getTransform('Connected Accounts')).toBe('capitalize');
  // With `capitalize`, the name would be displayed as "Team_Anouk".
  expect(await getTransform('Block team_Anouk')).toBeUndefined();
});
