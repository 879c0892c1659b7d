/*
 * Shows how long the player has been queueing and offers a button to leave the queue. The entry's
 * `insertedAt` is parsed, converted to the device's clock through the store, and counted up as
 * minutes and seconds. The row itself gets no `onPress`, so the leave button is its one action and
 * no arrow appears.
 */
import {useIntl} from 'react-intl';
import {Pressable, StyleSheet} from 'react-native';
import {isSettingEnabled} from '#/core/config/settings';
import {useAppSelector} from '#/core/store/hooks';
import {selectDeviceTime} from '#/core/time/serverTime';
import {sharedMessages} from '#/l10n/sharedMessages';
import type {QueuePlayerEntry} from '#/matchmaking/data/queues/types';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import LoadingSpinner from '#/ui/progress/LoadingSpinner';
import {getHitSlop} from '#/ui/surfaces/touchTarget';
import {themeProps} from '#/ui/theme/styled';
import {blue, sizing} from '#/ui/theme/tokens';
import {CountUp} from './CountUp';
import {createMinutesFormatter, formatClock} from './MinuteCountdown';
import {StatusBarRow} from './StatusBarRow';

/**
 * Shared by the button's style and its hit slop, so that the touch area follows when the size
 * changes.
 */
const LEAVE_BUTTON_SIZE = sizing(9);

type Props = {
  queue: QueuePlayerEntry;
  onLeaveQueue: () => void;
};

/** The status bar of a player who is waiting in a queue. */
export function MatchmakingStatusBar({queue, onLeaveQueue}: Props) {
  const {formatMessage} = useIntl();
  // Is undefined when the start can't be expressed in device time; the bar then appears without a
  // timer.
  const queuedSince = useAppSelector(state =>
    selectDeviceTime(state, Date.parse(queue.insertedAt)),
  );
  // Test builds have no timer, because it would change the screen every second.
  const hasTimer = queuedSince !== undefined && !isSettingEnabled('__IS_TEST_ENV__');
  return (
    <StatusBarRow
      testID="QueueStatusBar"
      color={blue[50](themeProps)}
      icon={<Icon source={appIcons.icon_versus} />}
      title={formatMessage(sharedMessages.findingMatch)}
      subtitle={
        hasTimer && <CountUp startFrom={queuedSince}>{createMinutesFormatter(formatClock)}</CountUp>
      }
      control={
        <Pressable
          testID="cancelPress"
          accessibilityRole="button"
          accessibilityLabel={formatMessage(sharedMessages.leaveQueue)}
          hitSlop={getHitSlop(LEAVE_BUTTON_SIZE)}
          onPress={onLeaveQueue}
          style={({pressed}) => [
            styles.leave,
            {backgroundColor: blue[pressed ? 20 : 50](themeProps)},
          ]}
        >
          <LoadingSpinner>
            <Icon source={appIcons.icon_close} size={sizing(3)} />
          </LoadingSpinner>
        </Pressable>
      }
    />
  );
}

/**
 * The background color is set inline instead, because it depends on whether the button is pressed.
 */
const styles = StyleSheet.create({
  leave: {
    width: LEAVE_BUTTON_SIZE,
    height: LEAVE_BUTTON_SIZE,
    borderRadius: 3,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
