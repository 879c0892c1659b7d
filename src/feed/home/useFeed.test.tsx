/*
 * Checks when a failed request may replace the message of an empty feed. A small component renders
 * the hook's result, and the test plays the server by dispatching success and failure actions.
 */
import {act, screen} from '@testing-library/react-native';
import {setAccessToken} from '#/auth/tokens/actions';
import {offlineAction, onlineAction} from '#/core/device/connectivity';
import type {LegacyAction} from '#/core/legacyRequests/createApiModule';
import {fetchPosts} from '#/feed/data/socialActions';
import {AsyncContent} from '#/ui/async/AsyncContent';
import {renderInApp} from '../../../tests/renderInApp';
import {useFeed} from './useFeed';

/**
 * Holds the result of the latest render, so that the test can call `revalidate` from outside the
 * component.
 */
let feed: ReturnType<typeof useFeed> | undefined;
function Feed() {
  feed = useFeed(undefined, true);
  const {ids, request} = feed;
  return (
    <AsyncContent request={request} data={ids} empty={{title: 'No content'}}>
      {() => null}
    </AsyncContent>
  );
}

test('keeps the message for an empty feed during and after a failed background request', async () => {
  const {store, actions} = renderInApp(<Feed />);
  const getRequests = () =>
    actions.filter(({type}) => type === fetchPosts.REQUEST) as LegacyAction[];
  // Responses reuse the metadata of the latest request, which ties them to that request.
  const getLastMeta = () => getRequests().at(-1)?.meta ?? {};
  act(() => void store.dispatch(onlineAction()));
  act(() => void store.dispatch(setAccessToken('token')));
  expect(getRequests()).toHaveLength(1);
  const results = {result: [], entities: {}};
  const meta = {...getLastMeta(), parameters: [{}] as [object]};
  act(() => void store.dispatch(fetchPosts.success({results}, meta)));
  expect(screen.getByText('No content')).toBeOnTheScreen();

  // The first request is already done, so each return to online must bring the total to 2 and then
  // 3. The second round shows that a failure doesn't prevent the next background request.
  for (const visit of [2, 3]) {
    act(() => void store.dispatch(offlineAction()));
    act(() => void store.dispatch(onlineAction()));
    expect(getRequests()).toHaveLength(visit);
    expect(screen.getByText('No content')).toBeOnTheScreen();
    act(() => void store.dispatch(fetchPosts.failure(new Error(), getLastMeta())));
    expect(screen.getByText('No content')).toBeOnTheScreen();
  }
  // A reload through `revalidate` is different: if it fails, the error with its retry button is
  // shown.
  act(() => void feed?.request.revalidate());
  act(() => void store.dispatch(fetchPosts.failure(new Error(), getLastMeta())));
  expect(screen.getByText('Retry')).toBeOnTheScreen();
});
