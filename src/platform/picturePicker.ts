import {Platform} from 'react-native';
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
  /** The buttons of an iPhone's cropper. Android's are pictures. */
  labels: {done: string; cancel: string};
}

/**
 * For what is a photo in any case. Android would send it as large as it is, and with the place where
 * it was taken.
 */
const PHOTO_COMPRESSION: Partial<Options> = {
  compressImageMaxWidth: 2048,
  compressImageMaxHeight: 2048,
  compressImageQuality: 0.8,
};

/**
 * iPhones bring what was cropped to a given size, of 200 px where none is. So there the picture is
 * chosen first, and then cropped at its own. On Android a size would fix the shape.
 */
const CROPS_AFTER_PICKING = Platform.OS === 'ios';

function getCropOptions(crop: PictureRequest['crop']): Partial<Options> {
  if (!crop) return {};
  if (crop === 'free') return {cropping: !CROPS_AFTER_PICKING, freeStyleCropEnabled: true};
  const {width, height, isRound = false} = crop;
  return {cropping: true, width, height, cropperCircleOverlay: isRound};
}

/** Lets the player choose or take a photo. Gives nothing when they don't, or may not. */
export async function pickPicture({
  source,
  crop,
  labels,
}: PictureRequest): Promise<PickedPicture | undefined> {
  const options = {
    ...getCropOptions(crop),
    // What is chosen whole may be a drawing, or move.
    ...((crop || source === 'camera') && PHOTO_COMPRESSION),
    mediaType: 'photo',
    forceJpg: true,
    cropperChooseText: labels.done,
    cropperCancelText: labels.cancel,
    loadingLabelText: '',
  } as const;
  try {
    // It throws as it loads where its native part is missing.
    const {
      default: ImageCropPicker,
    }: typeof import('react-native-image-crop-picker') = require('react-native-image-crop-picker');
    const pickedImage = await (source === 'camera'
      ? ImageCropPicker.openCamera(options)
      : ImageCropPicker.openPicker({...options, multiple: false}));
    const cropInOriginalSize = () => {
      const {path, width, height} = pickedImage;
      return ImageCropPicker.openCropper({...options, path, width, height});
    };
    const {path, mime, width, height} =
      crop === 'free' && CROPS_AFTER_PICKING ? await cropInOriginalSize() : pickedImage;
    const uri = path.startsWith('/') ? `file://${encodeURI(path)}` : path;
    return {path, uri, mime, width, height};
  } catch {
    return undefined;
  }
}
