import {useIsFocused} from '@react-navigation/native';
import type {ReactNode} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet} from 'react-native';
import {formatTime} from '#/core/time/durations';
import {sharedMessages} from '#/l10n/sharedMessages';
import {MinuteCountdown} from '#/matchmaking/bars/MinuteCountdown';
import Button from '#/ui/buttons/Button';
import {useCloseOnEscape} from '#/ui/hooks/useCloseOnEscape';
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
/** As high as a button, so that the layout doesn't change when the button disappears. */
const Actions = styled.View`
  align-self: stretch;
  justify-content: center;
  min-height: ${sizing(10)}px;
`;

interface Props {
  title: string;
  name?: string;
  /** Whether some players still have to accept. */
  isWaiting: boolean;
  /** When the time to accept ends, according to the phone's clock. */
  endTime?: number;
  onTimeout?: () => void;
  onClose: () => void;
  /** The button for the player's next step, or how many players have accepted. */
  children?: ReactNode;
}

const formatWithoutUnit = (minutes: number, seconds: number) => formatTime(minutes, seconds, true);

/** The page on which a player accepts a found match or a proposed team. */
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
  // Repeat the announcement when the page returns to the front, because the time is short.
  const isFocused = useIsFocused();
  useScreenReaderAnnouncement(title, isFocused, true);
  // After all players have accepted, announce the button for the next step.
  useScreenReaderAnnouncement(isFocused && !isWaiting && children);
  useCloseOnEscape(isFocused, onClose);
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
        <Heading isScreenTitle size={4} style={{textAlign: 'center'}}>
          {title}
        </Heading>
        <Name>{name}</Name>
        <Middle>
          {isWaiting && (
            <Indicator>
              <LoadingSpinner style={styles.spinner} />
              {endTime && (
                // "02:05" already fills the ring, so larger digits would wrap onto a second line.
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
