/*
 * Turns the current safe area insets into padding on a plain `View` and forwards the remaining
 * props to it.
 */
import {View, type ViewProps} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';

type Props = Pick<
  ViewProps,
  'style' | 'children' | 'pointerEvents' | 'collapsable' | 'testID' | 'onLayout'
> & {
  disableBottomSafeArea?: boolean;
  disableTopSafeArea?: boolean;
  disableSidesSafeArea?: boolean;
};

/** Keeps its children clear of notches and system bars. Each edge can be disabled. */
export default function OptimizedSafeAreaView({
  disableBottomSafeArea = false,
  disableTopSafeArea = false,
  disableSidesSafeArea = false,
  style,
  ...props
}: Props) {
  const {top, bottom, left, right} = useSafeAreaInsets();
  const padding = {
    ...(!disableBottomSafeArea && {paddingBottom: bottom}),
    ...(!disableTopSafeArea && {paddingTop: top}),
    ...(!disableSidesSafeArea && {paddingRight: right, paddingLeft: left}),
  };
  // `style` comes last, so a caller's `paddingTop` replaces the inset instead of adding to it:
  // with a top inset of 47, `paddingTop: 10` results in 10.
  return <View {...props} style={[padding, style]} />;
}
