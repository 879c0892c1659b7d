/*
 * Checks that the organizer page stays usable when the organizer can't be loaded. The API adapter
 * answers only the followship request, and a mocked feed reveals whether posts would be fetched.
 */
import {act, screen} from '@testing-library/react-native';
import {Text} from 'react-native';
import zelvanApi from '#/core/rest/zelvanApi';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../tests/renderInApp';
import {OrganizerScreen} from './OrganizerScreen';

interface FeedProps {
  shouldFetchPosts: boolean;
  ListHeaderComponent: React.ReactNode;
}
const mockFeed = ({shouldFetchPosts, ListHeaderComponent}: FeedProps) => (
  <>
    {ListHeaderComponent}
    {shouldFetchPosts && <Text>Posts</Text>}
  </>
);
// Jest hoists this call above the imports and lets the factory use only outer variables whose
// names start with "mock". The arrow function delays the access until the feed renders.
jest.mock('#/feed/home/Feed', () => ({Feed: (props: FeedProps) => mockFeed(props)}));

test('shows posts and the follow button even if the organizer fails to load', async () => {
  zelvanApi.setAdapter(async config => {
    if (!config.baseURL?.endsWith('/followship')) throw new Error('down');
    const data = {payload: {id: 'o', following: false, followersCount: 0}};
    return {data, config, status: 200, statusText: '', headers: {}};
  });
  const props = {route: {params: {id: 'o'}}} as ScreenProps<'Organizer'>;
  renderInApp(<OrganizerScreen {...props} />);
  // Lets the pending requests settle before the checks.
  await act(async () => {});
  expect(screen.getByText('Posts')).toBeOnTheScreen();
  expect(screen.getByText('Follow')).toBeOnTheScreen();
});
