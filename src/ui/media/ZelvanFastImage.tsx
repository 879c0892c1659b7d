import {Image, type ImageProps} from 'expo-image';
import {type ReactNode, use, useState} from 'react';
import {CanLoadPicturesContext} from '#/ui/async/tabContexts';
import {isAssetImage, type PictureSource} from './assetImage';
import {isRemoteUrl} from './isRemoteUrl';
import {ReloadWhenOnline} from './ReloadWhenOnline';

type Props = Omit<ImageProps, 'source'> & {
  source: PictureSource;
  /** Shown instead of an image that can't be loaded. */
  fallback?: ReactNode;
};

/** Shows an image that ships with the app or comes from the web. Ignores other URLs. */
export function ZelvanFastImage({source, fallback, ...props}: Props) {
  const canLoadPictures = use(CanLoadPicturesContext);
  const [failedUrl, setFailedUrl] = useState<string>();
  const [reloadCount, setReloadCount] = useState(0);
  const url = isAssetImage(source) ? undefined : source.uri;
  if (url && !isRemoteUrl(url)) return fallback;
  function reload() {
    setFailedUrl(undefined);
    setReloadCount(count => count + 1);
  }
  const hasFailed = Boolean(url) && url === failedUrl;
  return (
    <>
      {hasFailed && fallback ? (
        fallback
      ) : (
        <Image
          key={reloadCount}
          // Most images only illustrate the text next to them, so screen readers skip them by
          // default.
          accessibilityLabel=""
          // Keeps decoded images in memory. When a row scrolls back into view, its image appears at
          // once.
          cachePolicy="memory-disk"
          {...props}
          source={url && !canLoadPictures ? null : (source as ImageProps['source'])}
          onError={event => {
            setFailedUrl(url ?? undefined);
            props.onError?.(event);
          }}
        />
      )}
      {hasFailed && <ReloadWhenOnline reload={reload} />}
    </>
  );
}
