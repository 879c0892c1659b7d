import {View, type ViewProps} from 'react-native';
import {useSafeAreaInsets} from 'react-native-safe-area-context';

type Props = Pick<ViewProps, 'style' | 'children' | 'pointerEvents' | 'testID' | 'onLayout'> & {
  disableBottomSafeArea?: boolean;
  disableTopSafeArea?: boolean;
  disableSidesSafeArea?: boolean;
};

/** Keeps what it holds clear of notches and bars, at each edge that isn't switched off. */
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
  return <View {...props} style={[padding, style]} />;
}
