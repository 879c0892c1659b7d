import {useIsFocused} from '@react-navigation/native';
import {type ReactNode, useEffect} from 'react';
import {useIntl} from 'react-intl';
import {StyleSheet, View} from 'react-native';
import {useHasJustMounted} from '#/core/hooks/useHasJustChanged';
import {formatTime} from '#/core/time/durations';
import {sharedMessages} from '#/l10n/sharedMessages';
import {MinuteCountdown} from '#/matchmaking/bars/MinuteCountdown';
import {backButton} from '#/platform/backButton';
import Button from '#/ui/buttons/Button';
import {accessibleOnIos} from '#/ui/controls/getLabelProps';
import {useCloseOnEscape} from '#/ui/hooks/useCloseOnEscape';
import {useIgnoreSwipeBack} from '#/ui/hooks/useIgnoreSwipeBack';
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
  /** Whether the check-in has opened without a press of the player. */
  hasOpenedItself: boolean;
  /** Whether some players still have to accept. */
  isWaiting: boolean;
  /** When the time to accept ends, according to the phone's clock. */
  endTime?: number;
  onTimeout?: () => void;
  onClose: () => void;
  /** The button for the player's next step, or how many players have accepted. */
  children?: ReactNode;
}

/** Ignores the back buttons of Android and the browser, and the swipe to go back on iPhones. */
function useIgnoreBack(isActive: boolean): void {
  useIgnoreSwipeBack(isActive);
  useEffect(() => (isActive ? backButton.onPress(() => {}) : undefined), [isActive]);
}

const formatWithoutUnit = (minutes: number, seconds: number) => formatTime(minutes, seconds, true);

/** The page on which a player accepts a found match or a proposed team. */
export function CheckinPage({
  title,
  name,
  hasOpenedItself,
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
  // Just after the check-in has opened, a press may have been meant for the screen below. For
  // example, "Accept" appears where "Leave queue" was.
  const shouldIgnorePresses = useHasJustMounted({hasOpenedItself});
  useCloseOnEscape(isFocused, onClose);
  // Must come after `useCloseOnEscape`, so that Escape is ignored, too.
  useIgnoreBack(isFocused && shouldIgnorePresses);
  return (
    // `box-only` catches all presses, so that they don't reach the screen below either. Without
    // `collapsable={false}`, phones would insert all native views again when `pointerEvents` changes.
    <Page pointerEvents={shouldIgnorePresses ? 'box-only' : 'auto'} collapsable={false}>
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
                // Otherwise, VoiceOver could lose its place each time the text changes.
                <View {...accessibleOnIos}>
                  {/* "02:05" already fills the ring, so larger digits would need a second line. */}
                  <Heading size={2} maxFontSizeMultiplier={1.15}>
                    <MinuteCountdown
                      endTime={endTime}
                      format={formatWithoutUnit}
                      onFinish={onTimeout}
                    />
                  </Heading>
                </View>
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
