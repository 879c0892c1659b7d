import {act, fireEvent, screen} from '@testing-library/react-native';
import type {ReactTestInstance} from 'react-test-renderer';
import type {createComment} from '#/feed/data/socialActions';
import {keepSent} from '#/feed/data/unsent';
import {renderInApp} from '../../../tests/renderInApp';
import {CommentEditor} from './CommentEditor';

test('a refused comment comes back to its own post, and is sent again as the same one', () => {
  const {actions, store} = renderInApp(
    <>
      <CommentEditor postId="mine" autoFocus={false} />
      <CommentEditor postId="other" autoFocus={false} />
    </>,
    {state: {session: {guid: 'me'} as never}},
  );
  const ofMine = (found: ReactTestInstance[]) => found[0] as ReactTestInstance;
  const fields = () => screen.getAllByPlaceholderText(/comment/);
  const texts = () => fields().map(({props}) => props.value);
  const send = () => {
    fireEvent.press(ofMine(screen.getAllByLabelText('Send')));
    return actions.at(-1) as ReturnType<typeof createComment.request>;
  };

  fireEvent.changeText(ofMine(fields()), 'What a round');
  const request = send();
  expect(texts()).toEqual(['', '']);
  act(() => void store.dispatch(keepSent(request as never)));
  expect(texts()).toEqual(['What a round', '']);

  // It may have arrived, and is looked for since its first try.
  const [comment, attempt] = request.payload;
  expect(send().payload).toEqual([comment, {...attempt, isRepeat: true}]);
});
