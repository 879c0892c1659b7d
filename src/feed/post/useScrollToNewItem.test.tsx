/*
 * Runs the hook in a minimal list component and adds comments through the store, to check when the
 * list is told to scroll.
 */
import {act} from '@testing-library/react-native';
import {useAppSelector} from '#/core/store/hooks';
import {normalizePost} from '#/feed/data/normalize';
import {selectComments} from '#/feed/data/selectors';
import {createComment} from '#/feed/data/socialActions';
import {renderInApp} from '../../../tests/renderInApp';
import {useScrollToNewItem} from './useScrollToNewItem';

test('scrolls to a new comment unless the user has scrolled since sending it', async () => {
  const scrollToIndex = jest.fn();
  let autoScroll: ReturnType<typeof useScrollToNewItem> | undefined;
  function List() {
    const rows = useAppSelector(state => selectComments(state, {postId: 'p'}));
    // `scrollToIndex` is all the hook calls on the list, so an object with this one mock is
    // enough.
    autoScroll = useScrollToNewItem({current: {scrollToIndex}} as never, rows);
    return null;
  }
  const {store} = renderInApp(<List />);
  const write = (id: string) =>
    act(async () => {
      const comment = normalizePost({id, type: 'comment'});
      store.dispatch(createComment.success(comment, {parameters: [{id: 'p'}]}));
    });
  await write('a');
  expect(scrollToIndex).toHaveBeenCalledTimes(1);
  autoScroll?.onScrollBeginDrag();
  // Comment `b` counts as handled although the list didn't scroll. Calling `enable` afterwards
  // therefore doesn't jump to it, and only `c` raises the count to 2.
  await write('b');
  expect(scrollToIndex).toHaveBeenCalledTimes(1);
  autoScroll?.enable();
  await write('c');
  expect(scrollToIndex).toHaveBeenCalledTimes(2);
});
