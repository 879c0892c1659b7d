import {act} from '@testing-library/react-native';
import {renderInApp} from '../../../tests/renderInApp';
import {usePostInput} from './usePostInput';

test('inserts a mention at the end of a restored text', () => {
  let input: ReturnType<typeof usePostInput> | undefined;
  function Composer() {
    input = usePostInput();
    return null;
  }
  renderInApp(<Composer />);
  act(() => input?.restore({body: 'I am in, ', mentions: [], references: []}));
  act(() => input?.insertMention({id: 'j', type: 'user', nickname: 'Jun'}));
  expect(input?.autocompleteState.value).toBe('I am in, @Jun ');
});
