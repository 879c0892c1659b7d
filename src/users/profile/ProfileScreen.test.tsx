import {act, fireEvent, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import type {RootState} from '#/app/rootReducer';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../tests/renderInApp';
import {ProfileActionSheet} from './ProfileActionSheet';
import {ProfileScreen} from './ProfileScreen';

interface FeedProps {
  shouldFetchPosts: boolean;
  /** What a pull loads beside the posts. */
  around: {revalidate: (options: {force: true}) => void};
}
const mockFeed = ({shouldFetchPosts, around}: FeedProps) => (
  <Text onPress={() => around.revalidate({force: true})}>
    {shouldFetchPosts ? 'Posts' : 'No posts'}
  </Text>
);
jest.mock('#/feed/home/Feed', () => ({Feed: (props: FeedProps) => mockFeed(props)}));

test('posts wait until it is known that nobody is blocked, and then stay through every pull', async () => {
  const answers: ((isUp: boolean) => void)[] = [];
  zelvanApi.setAdapter(async config => {
    if (config.url?.endsWith('/block-status')) {
      const isUp = await new Promise<boolean>(resolve => answers.push(resolve));
      if (isUp) return {data: {payload: []}, status: 200, statusText: '', headers: {}, config};
    }
    throw new Error('down');
  });
  const state = {session: {guid: 'me'}} as unknown as Partial<RootState>;
  const props = {route: {params: {id: 'you'}}} as ScreenProps<'User'>;
  renderInApp(<ProfileScreen {...props} />, {state});
  const answer = (isUp: boolean) => act(async () => answers.shift()?.(isUp));

  await act(async () => {});
  expect(screen.getByText('No posts')).toBeOnTheScreen();
  await answer(true);
  await act(async () => fireEvent.press(screen.getByText('Posts')));
  expect(answers).toHaveLength(1);
  expect(screen.getByText('Posts')).toBeOnTheScreen();
  await answer(false);
  expect(screen.getByText('Posts')).toBeOnTheScreen();
});

test('a profile’s choices can be there from the start', async () => {
  renderInApp(<ProfileActionSheet id="you" fading={{}} shouldOpenInstantly />);
  expect(await screen.findByText('Connected Accounts')).toBeOnTheScreen();
});
