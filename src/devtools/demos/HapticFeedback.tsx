/*
 * Builds one button per haptic function, taking the labels from the keys of the `haptics` tables.
 * Functions from the Android table are offered on Android only. The last button plays a whole
 * pattern, with a separate implementation for iOS.
 */
import {useState} from 'react';
import {Platform, ScrollView} from 'react-native';
import logger from '#/core/log/logger';
import {haptics} from '#/platform/haptics';
import {vibrate} from '#/platform/vibration';
import Button from '#/ui/buttons/Button';
import Text from '#/ui/text/Text';
import styled from '#/ui/theme/styled';
import {inset, primary} from '#/ui/theme/tokens';
import {playHapticPattern} from './playHapticPattern';

/**
 * Used on platforms other than iOS, where `playHapticPattern` runs instead.
 */
const PATTERN = [0, 150, 0, 100, 0, 50];

const LongPressArea = styled.Pressable`
  padding: ${inset.m};
  background-color: ${primary.enabled};
`;

/**
 * `longPress` is taken out of the table because it gets its own area that reacts to a long press.
 * The other functions are played by a normal press.
 */
const {longPress, ...pressHaptics} = haptics.android;
const isAndroid = Platform.OS === 'android';

/** Lets developers feel each type of haptic feedback on their phone. */
export default function HapticFeedback() {
  const [failure, setFailure] = useState<string>();
  // If the iOS pattern fails, its message appears below the buttons. Failures of the single
  // haptics are only logged.
  const playPattern = () =>
    Platform.OS === 'ios'
      ? playHapticPattern().catch((error: Error) => setFailure(error.message))
      : vibrate(PATTERN);
  // On other platforms the spread of `false` adds nothing, which leaves the common haptics. On
  // Android, a key that is in both tables would take the Android function.
  const buttons = Object.entries({...haptics.common, ...(isAndroid && pressHaptics)});
  return (
    <ScrollView contentContainerStyle={{alignItems: 'center'}}>
      {buttons.map(([type, play]) => (
        <Button key={type} onPress={() => play().catch(logger.warn)}>
          {type}
        </Button>
      ))}
      {isAndroid && (
        <LongPressArea
          accessibilityRole="button"
          onLongPress={() => longPress().catch(logger.warn)}
        >
          <Text>longPress</Text>
        </LongPressArea>
      )}
      <Button variant="filled" onPress={playPattern}>
        Pattern
      </Button>
      {failure && <Text>{failure}</Text>}
    </ScrollView>
  );
}
