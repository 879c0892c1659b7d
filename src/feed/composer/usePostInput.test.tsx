/*
 * Runs the hook in a component that renders nothing and reads its latest result through `input`.
 */
import {act} from '@testing-library/react-native';
import {renderInApp} from '../../../tests/renderInApp';
import {usePostInput} from './usePostInput';

// Only "thanks" ends in a non-space character, so only there is a space put before the mention.
test.each([
  ['I am in, ', 'I am in, @Jun '],
  ['thanks', 'thanks @Jun '],
])('inserts a mention at the end of the restored text "%s"', (body, expected) => {
  let input: ReturnType<typeof usePostInput> | undefined;
  function Composer() {
    input = usePostInput();
    return null;
  }
  renderInApp(<Composer />);
  act(() => input?.restore({body, mentions: [], references: []}));
  // This needs its own `act`, because `insertMention` reads the text from the render that created
  // it. Only the render after `restore` supplies one that sees the restored body.
  act(() => input?.insertMention({id: 'j', type: 'user', nickname: 'Jun'}));
  expect(input?.autocompleteState.value).toBe(expected);
});
