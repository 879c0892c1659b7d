import {View, type ViewProps} from 'react-native';

/** Fills the width of its parent. `ratio` is width / height and is rounded to one decimal place. */
export default function AspectRatioView({ratio, style, ...props}: ViewProps & {ratio: number}) {
  return (
    <View {...props} style={[{width: '100%', aspectRatio: Number(ratio.toFixed(1))}, style]} />
  );
}
