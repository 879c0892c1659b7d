/*
 * Tests how the comment input deals with comments that couldn't be sent, and which player a typed
 * word selects. The editor tests render `CommentEditor` over a real store, save unsent comments
 * there by dispatching actions, and check what the fields show next.
 */
import {act, fireEvent, screen} from '@testing-library/react-native';
import type {ReactTestInstance} from 'react-test-renderer';
import type {createComment} from '#/feed/data/socialActions';
import {saveSubmittedPostAsDraft, saveUnsentPost} from '#/feed/data/unsentPosts';
import {renderInApp} from '../../../tests/renderInApp';
import {CommentEditor} from './CommentEditor';
import {findBestPlayer} from './PostInputAutocompleteMenu';

test('restores a failed comment below its own post, and sends it again as a retry', () => {
  // Two editors share one store, which shows that a draft returns only to the post it was written
  // for.
  const {actions, store} = renderInApp(
    <>
      <CommentEditor postId="mine" autoFocus={false} />
      <CommentEditor postId="other" autoFocus={false} />
    </>,
    {state: {session: {guid: 'me'} as never}},
  );
  const getFirst = (found: ReactTestInstance[]) => found[0] as ReactTestInstance;
  const fields = () => screen.getAllByPlaceholderText(/comment/);
  const texts = () => fields().map(({props}) => props.value);
  const send = () => {
    fireEvent.press(getFirst(screen.getAllByLabelText('Send')));
    return actions.at(-1) as ReturnType<typeof createComment.request>;
  };

  fireEvent.changeText(getFirst(fields()), 'What a round');
  const request = send();
  expect(texts()).toEqual(['', '']);
  // Passes on the original request action, as its payload holds both the comment and the data of
  // the attempt.
  act(() => void store.dispatch(saveSubmittedPostAsDraft(request as never)));
  expect(texts()).toEqual(['What a round', '']);

  // The comment might exist already. To find it, the retry needs the time of the first attempt.
  const [comment, attempt] = request.payload;
  expect(send().payload).toEqual([comment, {...attempt, isRetry: true}]);
});

test('replaces a failed comment that the user deletes with the next one', () => {
  const {store} = renderInApp(<CommentEditor postId="mine" autoFocus={false} />, {
    state: {session: {guid: 'me'} as never},
  });
  const field = () => screen.getByPlaceholderText(/comment/);
  const fail = (body: string) => {
    const content = {body, mentions: [], references: []};
    // The body doubles as the request ID, so the two drafts are stored separately.
    act(() => void store.dispatch(saveUnsentPost({...content, requestId: body, postId: 'mine'})));
  };
  fail('first');
  fail('second');
  expect(field()).toHaveDisplayValue('first');
  fireEvent.changeText(field(), 'first, but longer');
  // Only emptying the field discards the restored draft and makes room for the next one. The
  // longer text before it must not bring up "second".
  fireEvent.changeText(field(), '');
  expect(field()).toHaveDisplayValue('second');
  fireEvent.changeText(field(), '');
  expect(field()).toHaveDisplayValue('');
  expect(store.getState().drafts.kept).toEqual({});
});

test.each([
  ['@nor', 'northwind'],
  // The visible suggestions can belong to an earlier word.
  ['@ir', 'IronOrca'],
  ['@nora', undefined],
  ['@Orca', undefined],
  ['orca', undefined],
])('for %s, finds the best player %s', (word, expected) => {
  const players = ['northwind', 'IronOrca', 'Orca'].map(nickname => ({id: nickname, nickname}));
  expect(findBestPlayer(word, players)?.nickname).toBe(expected);
});
