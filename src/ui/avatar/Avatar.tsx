import {Image, type ImageStyle} from 'expo-image';
import {type ComponentProps, useState} from 'react';
import type {StyleProp} from 'react-native';
import Animated from 'react-native-reanimated';
import {isRemoteUrl} from '#/ui/media/isRemoteUrl';
import {defaultAvatar} from '#/ui/media/systemIcons';
import {themeProps} from '#/ui/theme/styled';
import {sizing, theme} from '#/ui/theme/tokens';

const ROUND = 99999;
const FRAME = {
  borderRadius: ROUND,
  borderWidth: 1,
  borderColor: theme.alt1(themeProps),
  overflow: 'hidden',
} as const;

export type AvatarProps = {
  /** A picture on the web. */
  src?: string | null;
  /** Any address, shown as it is: for the picture that somebody has just picked. */
  uri?: string | null;
  size?: number;
  /** Of the frame; may be animated. */
  style?: ComponentProps<typeof Animated.View>['style'];
  imageStyle?: StyleProp<ImageStyle>;
  testID?: string;
};

/** A round picture of somebody or something. */
export function Avatar({src, uri, size = sizing(10), style, imageStyle, testID}: AvatarProps) {
  // The address and not a flag: a list hands this view on to other players.
  const [failedUri, setFailedUri] = useState<string>();
  const imageUri = uri || (src && src !== failedUri && isRemoteUrl(src) ? src : undefined);
  return (
    <Animated.View style={[FRAME, {width: size, height: size}, style]}>
      <Image
        source={imageUri ? {uri: imageUri} : defaultAvatar}
        contentFit="fill"
        cachePolicy="memory-disk"
        recyclingKey={imageUri}
        onError={() => imageUri && setFailedUri(imageUri)}
        accessible={false}
        accessibilityLabel=""
        style={[{width: '100%', aspectRatio: 1, borderRadius: ROUND}, imageStyle]}
        testID={testID}
      />
    </Animated.View>
  );
}
