import {Platform} from 'react-native';
import type {Options} from 'react-native-image-crop-picker';

export interface PickedPicture {
  /** The file's path, which is needed for an upload. */
  path: string;
  /** The file's URI, which is needed to show the picture. */
  uri: string;
  mime: string;
  width: number;
  height: number;
}

export interface PictureRequest {
  source: 'gallery' | 'camera';
  /** With "free", the player chooses the shape. With `isRound`, only the crop frame is round. */
  crop?: 'free' | {width: number; height: number; isRound?: boolean};
  /** Labels for the buttons of the crop screen on iOS. Android shows icons instead. */
  labels: {done: string; cancel: string};
}

/**
 * Compression settings for photos. Otherwise Android would upload the original file, including the
 * location in its metadata.
 */
const PHOTO_COMPRESSION: Partial<Options> = {
  compressImageMaxWidth: 2048,
  compressImageMaxHeight: 2048,
  compressImageQuality: 0.8,
};

/**
 * Whether free cropping is a separate step after picking. On iOS, the cropper scales the picture to
 * a given size (by default 200 px), so it needs the size of the picked picture. On Android, it must
 * not get a size, because the player could then no longer choose the shape.
 */
const CROPS_AFTER_PICKING = Platform.OS === 'ios';

function getCropOptions(crop: PictureRequest['crop']): Partial<Options> {
  if (!crop) return {};
  if (crop === 'free') return {cropping: !CROPS_AFTER_PICKING, freeStyleCropEnabled: true};
  const {width, height, isRound = false} = crop;
  return {cropping: true, width, height, cropperCircleOverlay: isRound};
}

/** Lets the player choose or take a photo. Returns undefined if that is canceled or fails. */
export async function pickPicture({
  source,
  crop,
  labels,
}: PictureRequest): Promise<PickedPicture | undefined> {
  const options = {
    ...getCropOptions(crop),
    // Don't compress uncropped pictures from the gallery. They may be drawings or animations.
    ...((crop || source === 'camera') && PHOTO_COMPRESSION),
    mediaType: 'photo',
    forceJpg: true,
    cropperChooseText: labels.done,
    cropperCancelText: labels.cancel,
    loadingLabelText: '',
  } as const;
  try {
    // Load the library here, because loading throws if the native module is missing.
    const {
      default: ImageCropPicker,
    }: typeof import('react-native-image-crop-picker') = require('react-native-image-crop-picker');
    let picture = await (source === 'camera'
      ? ImageCropPicker.openCamera(options)
      : ImageCropPicker.openPicker({...options, multiple: false}));
    if (crop === 'free' && CROPS_AFTER_PICKING) {
      const {path, width, height} = picture;
      picture = await ImageCropPicker.openCropper({...options, path, width, height});
    }
    const {path, mime, width, height} = picture;
    const uri = path.startsWith('/') ? `file://${encodeURI(path)}` : path;
    return {path, uri, mime, width, height};
  } catch {
    return undefined;
  }
}
