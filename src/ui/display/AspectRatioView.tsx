import {View, type ViewProps} from 'react-native';

/** As wide as its parent, and as high as the ratio (width by height, to one decimal place) makes it. */
export default function AspectRatioView({ratio, style, ...props}: ViewProps & {ratio: number}) {
  return (
    <View {...props} style={[{width: '100%', aspectRatio: Number(ratio.toFixed(1))}, style]} />
  );
}
