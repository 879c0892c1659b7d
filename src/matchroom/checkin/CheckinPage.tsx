import {useIsFocused} from '@react-navigation/native';
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet} from 'react-native';
import {formatTime} from '#/core/time/durations';
import {sharedMessages} from '#/l10n/sharedMessages';
import {MinuteCountdown} from '#/matchmaking/bars/MinuteCountdown';
import Button from '#/ui/buttons/Button';
import {useScreenReaderAnnouncement} from '#/ui/hooks/useScreenReaderAnnouncement';
import {appIcons} from '#/ui/media/appIcons';
import OptimizedSafeAreaView from '#/ui/surfaces/OptimizedSafeAreaView';
import Heading from '#/ui/text/Heading';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset, sizing, space, theme, white} from '#/ui/theme/tokens';
import {LoadingSpinner} from './LoadingSpinner';

const INDICATOR_SIZE = 154;

const Page = styled(OptimizedSafeAreaView)`
  flex: 1;
  background-color: ${theme.body};
`;
const Column = styled.View`
  flex: 1;
  align-items: center;
  gap: ${space.s};
  padding: ${inset.m};
`;
const CloseButtonContainer = styled.View`
  align-self: flex-start;
`;
const Name = styled(Text).attrs({size: 'large'})`
  color: ${white.mediumEmphasis};
`;
const Middle = styled.View`
  flex: 1;
  align-items: center;
  justify-content: center;
`;
const Indicator = styled.View`
  width: ${INDICATOR_SIZE}px;
  height: ${INDICATOR_SIZE}px;
  align-items: center;
  justify-content: center;
`;
/** As high as a button, so that nothing moves when one goes. */
const Actions = styled.View`
  align-self: stretch;
  justify-content: center;
  min-height: ${sizing(10)}px;
`;

interface Props {
  title: string;
  name?: string;
  /** Some players have still to accept. */
  isWaiting: boolean;
  /** Until when they can, by the phone's clock. */
  endTime?: number;
  onTimeout?: () => void;
  onClose: () => void;
  /** What the player can do, or who has accepted. */
  children?: ReactNode;
}

const formatWithoutUnit = (minutes: number, seconds: number) => formatTime(minutes, seconds, true);

/** How the app asks whether a player takes part in what has been found. */
export function CheckinPage({
  title,
  name,
  isWaiting,
  endTime,
  onTimeout,
  onClose,
  children,
}: Props) {
  const {formatMessage} = useIntl();
  // Also when it comes to the front again: its time runs.
  const isFocused = useIsFocused();
  useScreenReaderAnnouncement(title, isFocused, true);
  // All have accepted, and the next step may be theirs.
  useScreenReaderAnnouncement(isFocused && !isWaiting && children);
  return (
    <Page>
      <Column>
        <CloseButtonContainer>
          <Button
            variant="filled"
            color="alternative"
            icon={appIcons.icon_arrow_down}
            accessibilityLabel={formatMessage(sharedMessages.close)}
            onPress={onClose}
          />
        </CloseButtonContainer>
        <Heading size={4} style={{textAlign: 'center'}}>
          {title}
        </Heading>
        <Name>{name}</Name>
        <Middle>
          {isWaiting && (
            <Indicator>
              <LoadingSpinner style={styles.spinner} />
              {endTime && (
                // "02:05" fills the ring: any larger, it would break in two.
                <Heading size={2} maxFontSizeMultiplier={1.15}>
                  <MinuteCountdown
                    endTime={endTime}
                    format={formatWithoutUnit}
                    onFinish={onTimeout}
                  />
                </Heading>
              )}
            </Indicator>
          )}
        </Middle>
        <Actions>{children}</Actions>
      </Column>
    </Page>
  );
}

const styles = StyleSheet.create({
  spinner: {position: 'absolute', width: INDICATOR_SIZE, height: INDICATOR_SIZE},
});
