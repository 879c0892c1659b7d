/*
 * Turns the state of a hub's queue panel into what the player sees and can press. `useQueuePanel`
 * supplies the state, the times and the actions. A table maps the state to button props and an
 * optional status text, and `HubPlayPanel` draws the result.
 */
import type {ComponentProps} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import {formatTime} from '#/core/time/durations';
import {sharedMessages} from '#/l10n/sharedMessages';
import {CountUp} from '#/matchmaking/bars/CountUp';
import {formatClock, MinuteCountdown} from '#/matchmaking/bars/MinuteCountdown';
import type Button from '#/ui/buttons/Button';
import {WideButton} from '#/ui/buttons/WideButton';
import {keepDesktopFocusProps} from '#/ui/controls/keepFocusProps';
import {appIcons} from '#/ui/media/appIcons';
import {Icon} from '#/ui/media/Icon';
import LoadingSpinner from '#/ui/progress/LoadingSpinner';
import ButtonText from '#/ui/text/ButtonText';
import Text from '#/ui/text/Text';
import styled, {themeProps} from '#/ui/theme/styled';
import {alert, sizing, space} from '#/ui/theme/tokens';
import type {PanelState} from './getPanelState';
import {HubPlayPanel} from './HubPlayPanel';
import {useQueuePanel} from './useQueuePanel';

const Row = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${space.s};
`;

/**
 * The key remounts the counter when the start time changes, so a new wait doesn't continue the old
 * count.
 */
const QueueTimer = ({since}: {since?: number}) => (
  <Row>
    <LoadingSpinner inactiveColor={alert.enabled(themeProps)}>
      <Icon source={appIcons.icon_close} size={sizing(3)} />
    </LoadingSpinner>
    <Text weight="bold">
      <CountUp key={since} startFrom={since}>
        {(_days, _hours, minutes, seconds) => formatClock(minutes, seconds)}
      </CountUp>
    </Text>
  </Row>
);

/**
 * `status` isn't a button prop. It is split off before the rest is spread onto the button.
 */
type PanelButtonProps = {status?: string} & Pick<
  ComponentProps<typeof Button>,
  'children' | 'onPress' | 'color' | 'disabled' | 'isLoading' | 'accessibilityLabel'
>;

export function QueuePanel({hubId}: {hubId: string}) {
  const {formatMessage} = useIntl();
  const panel = useQueuePanel(hubId);
  const playLabel = formatMessage(sharedMessages.play);
  // The countdown calls this with the remaining time, which lets translations place the time
  // anywhere in the sentence.
  const formatAcceptIn = (minutes: number, seconds: number) =>
    formatMessage(sharedMessages.acceptIn, {time: formatTime(minutes, seconds)});
  // The `Record` type makes the compiler demand an entry for each state. All entries are built on
  // each render, so none may assume that its state is the current one: `acceptEndTime`, for
  // example, can be missing. "Play" shows as loading while a leave request is running, because the
  // event that brings the button back can arrive before the response. The timer needs an
  // accessibility label, because its content doesn't say that a press leaves the queue.
  const propsByState: Record<PanelState, PanelButtonProps> = {
    PLAY: {children: playLabel, onPress: panel.join, isLoading: panel.isLeaving},
    FINDING_MATCH: {
      children: <QueueTimer since={panel.queuedSince} />,
      accessibilityLabel: formatMessage(sharedMessages.leaveQueue),
      onPress: panel.leave,
      color: 'alert',
    },
    ACCEPT_MATCH: {
      status: formatMessage(sharedMessages.yourMatchIsReady),
      children: panel.acceptEndTime ? (
        <ButtonText>
          <MinuteCountdown endTime={panel.acceptEndTime} format={formatAcceptIn} />
        </ButtonText>
      ) : (
        formatMessage(sharedMessages.accept)
      ),
      onPress: panel.accept,
      // Otherwise a player could press too early, look away and miss the match.
      disabled: panel.hasJustChanged,
      isLoading: panel.isAccepting,
    },
    MATCH_ACCEPTED: {
      status: formatMessage(sharedMessages.youHaveAcceptedMatch),
      children: ' ',
      disabled: true,
      isLoading: true,
    },
    MATCHROOM: {
      status: formatMessage(sharedMessages.youAreInOngoingMatch),
      children: formatMessage(sharedMessages.goToMatchroom),
      onPress: panel.openRoom,
    },
    QUEUE_COOLDOWN: {
      status: formatMessage(sharedMessages.queueIsCooldown),
      children: playLabel,
      disabled: true,
    },
    QUEUE_CLOSED: {
      status: formatMessage(sharedMessages.queueCurrentlyClosed),
      children: playLabel,
      disabled: true,
    },
  };
  // A status replaces the queue's name and hides the count. In `FINDING_MATCH` there is none, so
  // the player sees both while waiting; in `QUEUE_COOLDOWN` the status takes their place.
  const {status, ...button} = propsByState[panel.state];
  return (
    <HubPlayPanel
      hubId={hubId}
      statusLabel={status}
      showQueueCount={!status}
      button={
        // Otherwise, the space bar would leave the queue after a click on "Play".
        <View {...keepDesktopFocusProps}>
          <WideButton {...button} testID="queueButton" />
        </View>
      }
    />
  );
}
