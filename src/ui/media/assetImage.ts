import type {ImageRequireSource, ImageURISource} from 'react-native';

/** A handle of a picture that ships with the app. */
export type AssetImage = ImageRequireSource;

/** Pictures by key; a key that isn't there is a type error. */
export const imageTable = <Key extends string>(images: Record<Key, AssetImage>) => images;

/** In the browser the handles are records too: the bundler serves them under /assets. */
export const isAssetImage = (source: AssetImage | ImageURISource): source is AssetImage =>
  typeof source === 'number' || (source.uri?.startsWith('/assets') ?? false);
