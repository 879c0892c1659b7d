import {act} from '@testing-library/react-native';
import {useAppSelector} from '#/core/store/hooks';
import {normalizePost} from '#/feed/data/normalize';
import {selectComments} from '#/feed/data/selectors';
import {createComment} from '#/feed/data/socialActions';
import {renderInApp} from '../../../tests/renderInApp';
import {useScrollToNewItem} from './useScrollToNewItem';

test('the list goes to what has been written, unless its reader has gone on', async () => {
  const scrollToIndex = jest.fn();
  let sight: ReturnType<typeof useScrollToNewItem> | undefined;
  function List() {
    const rows = useAppSelector(state => selectComments(state, {postId: 'p'}));
    sight = useScrollToNewItem({current: {scrollToIndex}} as never, rows);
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
  sight?.onScrollBeginDrag();
  await write('b');
  expect(scrollToIndex).toHaveBeenCalledTimes(1);
  sight?.enable();
  await write('c');
  expect(scrollToIndex).toHaveBeenCalledTimes(2);
});
