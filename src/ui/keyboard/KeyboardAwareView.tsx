import {type ReactNode, useEffect} from 'react';
import {Platform, type StyleProp, View, type ViewStyle} from 'react-native';
import Animated, {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {KEYBOARD_TIMING, useKeyboard} from './KeyboardProvider';

type Props = {
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
  /**
   * Whether this view already ends above the bottom inset, as in a safe area view. The content then
   * has to move up less.
   */
  useSafeArea?: boolean;
  /** Additional space between the content and the keyboard, in px. */
  offset?: number;
};

/** Moves its content above the keyboard on iOS. On Android, the whole app shrinks instead. */
export default function KeyboardAwareView({
  style,
  contentContainerStyle,
  children,
  useSafeArea = true,
  offset = 0,
}: Props) {
  const {isVisible, keyboardHeight} = useKeyboard();
  const {bottom} = useSafeAreaInsets();
  const spaceBelowView = useSafeArea ? bottom : 0;
  // With a hardware keyboard, iOS only shows a small bar. This bar can be lower than the space
  // below the view, and the difference would then be negative.
  const coveredHeight = Math.max(0, keyboardHeight - spaceBelowView);
  const targetMargin = isVisible ? coveredHeight + offset : 0;
  const margin = useSharedValue(0);
  useEffect(() => {
    if (Platform.OS === 'android') return;
    margin.value = withTiming(targetMargin, KEYBOARD_TIMING);
  }, [targetMargin, margin]);
  const marginStyle = useAnimatedStyle(() => ({marginBottom: margin.value}));
  return (
    <View style={[{flex: 1}, style]}>
      <Animated.View style={[{flex: 1}, contentContainerStyle, marginStyle]}>
        {children}
      </Animated.View>
    </View>
  );
}
