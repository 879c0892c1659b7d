import {Image, type ImageStyle} from 'expo-image';
import {type ComponentProps, use, useState} from 'react';
import type {StyleProp} from 'react-native';
import Animated from 'react-native-reanimated';
import {CanLoadPicturesContext} from '#/ui/async/tabContexts';
import {isRemoteUrl} from '#/ui/media/isRemoteUrl';
import {ReloadWhenOnline} from '#/ui/media/ReloadWhenOnline';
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
  /** The URL of a picture on the web. Other URLs are ignored. */
  src?: string | null;
  /** Any URL, e.g. of a local file that the user has just picked. Overrides `src`. */
  uri?: string | null;
  size?: number;
  /** The style of the frame. Animated styles are supported. */
  style?: ComponentProps<typeof Animated.View>['style'];
  imageStyle?: StyleProp<ImageStyle>;
  testID?: string;
};

/** A round picture. If it is missing or can't be loaded, the default avatar is shown. */
export function Avatar({src, uri, size = sizing(10), style, imageStyle, testID}: AvatarProps) {
  // Store the URL instead of a boolean. Lists reuse this component for other players, whose
  // pictures might load.
  const [failedUri, setFailedUri] = useState<string>();
  const imageUri = uri || (src && src !== failedUri && isRemoteUrl(src) ? src : undefined);
  // Don't show the default avatar until the picture can load. Otherwise, the avatar would flash.
  const picture = use(CanLoadPicturesContext) ? {uri: imageUri} : null;
  return (
    <Animated.View style={[FRAME, {width: size, height: size}, style]}>
      <Image
        source={imageUri ? picture : defaultAvatar}
        contentFit="cover"
        cachePolicy="memory-disk"
        recyclingKey={imageUri}
        onError={() => imageUri && setFailedUri(imageUri)}
        accessible={false}
        accessibilityLabel=""
        style={[{width: '100%', aspectRatio: 1, borderRadius: ROUND}, imageStyle]}
        testID={testID}
      />
      {failedUri && <ReloadWhenOnline reload={() => setFailedUri(undefined)} />}
    </Animated.View>
  );
}
