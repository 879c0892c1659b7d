import {type ReactNode, useEffect} from 'react';
import {Platform, type StyleProp, View, type ViewStyle} from 'react-native';
import Animated, {useAnimatedStyle, useSharedValue, withTiming} from 'react-native-reanimated';
import {useSafeAreaInsets} from 'react-native-safe-area-context';
import {KEYBOARD_TIMING, useKeyboard} from './KeyboardProvider';

type Props = {
  style?: StyleProp<ViewStyle>;
  contentContainerStyle?: StyleProp<ViewStyle>;
  children?: ReactNode;
  /** Whether the content already ends above the bottom inset. The inset is then not added again. */
  useSafeArea?: boolean;
  /** Additional space between the content and the keyboard, in px. */
  offset?: number;
};

/** Moves its content above the keyboard on iOS. On Android, the whole app moves. */
export default function KeyboardAwareView({
  style,
  contentContainerStyle,
  children,
  useSafeArea = true,
  offset = 0,
}: Props) {
  const {isVisible, keyboardHeight} = useKeyboard();
  const {bottom} = useSafeAreaInsets();
  const safeAreaHeight = useSafeArea ? bottom : 0;
  // With a hardware keyboard, iOS only shows a small bar, which can be lower than the safe area.
  const targetMargin = isVisible ? Math.max(0, keyboardHeight - safeAreaHeight) + offset : 0;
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
