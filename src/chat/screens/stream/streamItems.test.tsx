/*
 * Checks that labels which depend on the current day change while they stay mounted. The fake
 * clock is set before rendering, so that the first labels already use it.
 */
import {act, screen} from '@testing-library/react-native';
import {renderInApp} from '../../../../tests/renderInApp';
import {JoinChannelEvent, TimestampDivider} from './streamItems';

test('updates the day labels after midnight', async () => {
  const evening = new Date(2027, 0, 5, 23, 50).getTime();
  jest.useFakeTimers({now: evening});
  const event = {channelId: 'room', timestamp: new Date(evening).toISOString(), userIds: ['ann']};
  renderInApp(
    <>
      <TimestampDivider timestamp={evening} />
      <JoinChannelEvent event={event as never} />
    </>,
  );
  expect(screen.getByText('Today')).toBeOnTheScreen();
  expect(screen.getByText(/11:50/)).toBeOnTheScreen();
  // Eleven minutes after 23:50 it is 0:01, so the same timestamp now belongs to the previous day.
  await act(() => jest.advanceTimersByTimeAsync(11 * 60_000));
  expect(screen.getByText('Yesterday')).toBeOnTheScreen();
  expect(screen.getByText(/Jan 05/)).toBeOnTheScreen();
});
