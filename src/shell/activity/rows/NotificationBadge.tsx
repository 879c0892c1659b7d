import {useIsFocused} from '@react-navigation/native';
import {useEffect, useState} from 'react';
import {useIntl} from 'react-intl';
import {View} from 'react-native';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import {sharedMessages} from '#/l10n/sharedMessages';
import {Badge} from '#/ui/avatar/Badge';
import {getLabelProps} from '#/ui/controls/getLabelProps';

const VISIBLE_MS = 3000;
const FADE = {duration: 800, easing: Easing.sin};

function FadingDot() {
  const isFocused = useIsFocused();
  const opacity = useSharedValue(1);
  useEffect(() => {
    if (!isFocused) return undefined;
    const timer = setTimeout(() => opacity.set(withTiming(0, FADE)), VISIBLE_MS);
    return () => clearTimeout(timer);
  }, [isFocused, opacity]);
  const style = useAnimatedStyle(() => ({opacity: opacity.get()}));
  return (
    <Animated.View style={style}>
      <Badge />
    </Animated.View>
  );
}

interface Props {
  isUnread: boolean;
  testID?: string;
}

/**
 * A dot next to each activity that was unread when its row appeared. The screen marks all
 * activities as read immediately, but the dot stays visible for a few more seconds.
 */
export function NotificationBadge({isUnread, testID}: Props) {
  const {formatMessage} = useIntl();
  const [wasUnread] = useState(isUnread);
  return (
    wasUnread && (
      // The label isn't on the dot itself, because phones skip views that have faded out.
      <View testID={testID} {...getLabelProps(formatMessage(sharedMessages.unreadNotification))}>
        <FadingDot />
      </View>
    )
  );
}
