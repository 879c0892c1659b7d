import type {Options} from 'react-native-image-crop-picker';

export interface PickedPicture {
  /** What an upload takes. */
  path: string;
  /** What an image shows. */
  uri: string;
  mime: string;
  width: number;
  height: number;
}

export interface PictureRequest {
  source: 'gallery' | 'camera';
  /** "free" leaves the shape to the player; a round frame still gives a square picture. */
  crop?: 'free' | {width: number; height: number; isRound?: boolean};
}

function cropOptions(crop: PictureRequest['crop']): Partial<Options> {
  if (!crop) return {};
  if (crop === 'free') return {cropping: true, freeStyleCropEnabled: true};
  const {width, height, isRound = false} = crop;
  return {cropping: true, width, height, cropperCircleOverlay: isRound};
}

/** Lets the player choose or take a photo. Gives nothing when they don't, or may not. */
export async function pickPicture({
  source,
  crop,
}: PictureRequest): Promise<PickedPicture | undefined> {
  const options = {...cropOptions(crop), mediaType: 'photo', forceJpg: true} as const;
  try {
    // It throws as it loads where its native part is missing.
    const {default: ImageCropPicker} = await import('react-native-image-crop-picker');
    const {path, mime, width, height} = await (source === 'camera'
      ? ImageCropPicker.openCamera(options)
      : ImageCropPicker.openPicker({...options, multiple: false}));
    const uri = path.startsWith('/') ? `file://${encodeURI(path)}` : path;
    return {path, uri, mime, width, height};
  } catch {
    return undefined;
  }
}
