/*
 * Checks that `useRetries` stays silent while covered and retries after its shortest pause once in
 * front.
 */
import {renderHook} from '@testing-library/react-native';
import {useRetries} from './useRetries';

test('what is covered isn’t asked for again, and soon once it is in front', () => {
  jest.useFakeTimers();
  const revalidate = jest.fn();
  const refused = {isLoading: false, error: new Error(), revalidate};
  const view = renderHook((isInFront: boolean) => useRetries(refused, isInFront), {
    initialProps: false,
  });
  jest.advanceTimersByTime(600_000);
  expect(revalidate).not.toHaveBeenCalled();
  view.rerender(true);
  // Time spent covered counts no failures, so the first pause is still 5000 ms.
  jest.advanceTimersByTime(5000);
  expect(revalidate).toHaveBeenCalledTimes(1);
});
