import type {ImageRequireSource} from 'react-native';

/** A handle of a picture that ships with the app. */
export type AssetImage = ImageRequireSource;

/** What views that show pictures take: one of the app, or one with an address. */
export type PictureSource = AssetImage | {uri?: string | null; headers?: Record<string, string>};

/** Pictures by key; a key that isn't there is a type error. Each is loaded when it is first read. */
export function createLazyImages<Key extends string>(loaders: Record<Key, () => AssetImage>) {
  const images = {} as Readonly<Record<Key, AssetImage>>;
  for (const key in loaders) {
    Object.defineProperty(images, key, {get: loaders[key], enumerable: true});
  }
  return images;
}

/** In the browser the handles are records too: the bundler serves them under /assets. */
export const isAssetImage = (source: PictureSource): source is AssetImage =>
  typeof source === 'number' || (source.uri?.startsWith('/assets') ?? false);
