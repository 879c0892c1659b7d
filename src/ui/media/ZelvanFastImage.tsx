import {Image, type ImageProps} from 'expo-image';
import {isAssetImage, type PictureSource} from './assetImage';
import {isRemoteUrl} from './isRemoteUrl';

type Props = Omit<ImageProps, 'source'> & {source: PictureSource};

/** Shows pictures of the app and of the web, and takes no space for any other address. */
export function ZelvanFastImage({source, ...props}: Props) {
  const isShown = isAssetImage(source) || !source.uri || isRemoteUrl(source.uri);
  if (!isShown) return null;
  return (
    <Image
      // Most pictures say nothing that isn't written beside them.
      accessibilityLabel=""
      // A row that comes back has its picture at once.
      cachePolicy="memory-disk"
      {...props}
      source={source as ImageProps['source']}
    />
  );
}
