import {Image, type ImageProps} from 'expo-image';
import {use} from 'react';
import {CanLoadPicturesContext} from '#/ui/async/tabContexts';
import {isAssetImage, type PictureSource} from './assetImage';
import {isRemoteUrl} from './isRemoteUrl';

type Props = Omit<ImageProps, 'source'> & {source: PictureSource};

/** Shows an image that ships with the app or comes from the web. Ignores other URLs. */
export function ZelvanFastImage({source, ...props}: Props) {
  const canLoadPictures = use(CanLoadPicturesContext);
  const url = isAssetImage(source) ? undefined : source.uri;
  if (url && !isRemoteUrl(url)) return null;
  return (
    <Image
      // Most images only illustrate the text next to them, so screen readers skip them by default.
      accessibilityLabel=""
      // Keeps decoded images in memory. When a row scrolls back into view, its image appears at
      // once.
      cachePolicy="memory-disk"
      {...props}
      source={url && !canLoadPictures ? null : (source as ImageProps['source'])}
    />
  );
}
