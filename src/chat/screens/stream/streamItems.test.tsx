import {act, screen} from '@testing-library/react-native';
import {renderInApp} from '../../../../tests/renderInApp';
import {TimestampDivider} from './streamItems';

test('what was said today was said yesterday once midnight has passed', async () => {
  const evening = new Date(2027, 0, 5, 23, 50).getTime();
  jest.useFakeTimers({now: evening});
  renderInApp(<TimestampDivider timestamp={evening} />);
  expect(screen.getByText('Today')).toBeOnTheScreen();
  await act(() => jest.advanceTimersByTimeAsync(11 * 60_000));
  expect(screen.getByText('Yesterday')).toBeOnTheScreen();
});
