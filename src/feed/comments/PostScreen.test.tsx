/*
 * Tests what PostScreen shows when its post can't be loaded, and how often it reports a view. The
 * first test lets the screen send its own request and then dispatches a failure for it. The second
 * one starts with a stored post, so that the screen shows it at once and tracks the view.
 */
import {act, screen} from '@testing-library/react-native';
import {AxiosError, type AxiosResponse} from 'axios';
import {Analytics} from '#/analytics/tracker/Analytics';
import {rootReducer} from '#/app/rootReducer';
import type {LegacyAction} from '#/core/legacyRequests/createApiModule';
import {makePostInteractionId} from '#/feed/data/ids';
import {fetchPost} from '#/feed/data/socialActions';
import type {ScreenProps} from '#/navigation/routes/params';
import {renderInApp} from '../../../tests/renderInApp';
import {PostScreen} from './PostScreen';

jest.mock('#/platform/video', () => ({}));

const serviceError = {errors: [{code: 'post_not_available', message: 'Not for you'}]};
const NONE = 'No results found';

// Neither the status nor the body decides alone. A 403 with the service's error means that there
// is no post to show, but the same status with an HTML page or a token error offers a retry. So
// does the service's error with a 503.
test.each([
  ['a post that doesn’t exist', 404, '', NONE],
  ['a post that the user may not see', 403, serviceError, NONE],
  ['a deleted post', 410, serviceError, NONE],
  ['an error page of a proxy', 403, '<html>Forbidden</html>', 'Retry'],
  ['an expired token', 401, {error: 'invalid_token'}, 'Retry'],
  ['a rejected token', 403, {...serviceError, error: 'invalid_token'}, 'Retry'],
  ['an unavailable service', 503, serviceError, 'Retry'],
])('shows the right message for %s (status %i)', async (_, status, data, text) => {
  const params = {id: 'p', feedId: 'f_user', writeComment: false};
  const props = {route: {params}} as unknown as ScreenProps<'Post'>;
  const {store, actions} = renderInApp(<PostScreen {...props} />);
  // Reuses the metadata of the request that the screen sent on mounting, so that the failure is
  // matched to that request.
  const request = actions.find(({type}) => type === fetchPost.REQUEST) as LegacyAction;
  const error = new AxiosError('', '', {} as never, {}, {status, data} as AxiosResponse);
  await act(async () =>
    store.dispatch(fetchPost.failure(error, {...request.meta, parameters: ['p']})),
  );
  expect(screen.getByText(text)).toBeOnTheScreen();
});

test('reports a view each time that the post is opened, even if its screen is still open', () => {
  const track = jest.spyOn(Analytics, 'track').mockReturnValue(undefined);
  const {posts} = rootReducer(undefined, {type: 'begin'});
  const postInteractions = {[makePostInteractionId({postId: 'p', feedId: 'f'})]: {}};
  const state = {posts: {...posts, posts: {p: {id: 'p'}}, postInteractions}};
  // Each call creates a new `params` object, which PostScreen passes on as `refetchKey`. The
  // unchanged ID keeps the screen mounted, so only the new object's identity triggers the second
  // view.
  const open = () => <PostScreen route={{params: {id: 'p', feedId: 'f'}}} />;
  renderInApp(open(), {state});
  expect(track).toHaveBeenCalledTimes(1);
  screen.rerender(open());
  expect(track).toHaveBeenCalledTimes(2);
});
