import type {ImageRequireSource} from 'react-native';

/** An image that ships with the app, as returned by `require`. */
export type AssetImage = ImageRequireSource;

/** Either an image that ships with the app or the URL of an image. */
export type PictureSource = AssetImage | {uri?: string | null; headers?: Record<string, string>};

/** Creates a record of images. Each image is only loaded when it is first read. */
export function createLazyImages<Key extends string>(loaders: Record<Key, () => AssetImage>) {
  const images = {} as Readonly<Record<Key, AssetImage>>;
  for (const key in loaders) {
    Object.defineProperty(images, key, {get: loaders[key], enumerable: true});
  }
  return images;
}

/** Whether an image ships with the app. In browsers, such images are objects with a local URL. */
export const isAssetImage = (source: PictureSource): source is AssetImage =>
  typeof source === 'number' || (source.uri?.startsWith('/assets') ?? false);
