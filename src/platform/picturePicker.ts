import {Platform} from 'react-native';
import type {Options} from 'react-native-image-crop-picker';
import {links} from './links';
import {showNativeConfirm} from './nativeAlert';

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
  /**
   * How to crop the picture. With "free", the player chooses the proportions. `isRound` shows a
   * round crop frame, but the cropped picture stays rectangular.
   */
  crop?: 'free' | {width: number; height: number; isRound?: boolean};
  /** Labels for the buttons of the crop screen on iOS, and for the dialog of `offerSettings`. */
  labels: {done: string; cancel: string; source: string; settings: string};
  /**
   * Called before a chosen picture is scaled, which can take seconds. Android calls this when the
   * picker opens, because it reports a choice only once the picture is ready. iPhones never call
   * this, because their picker stays open until then.
   */
  onPreparationStart?: () => void;
}

/**
 * Compression settings for photos. Without them, the app would upload the original file on Android.
 * That file can be very large, and its metadata can contain the place where the photo was taken.
 * Because of our patch, the library keeps animations and, on Android, drawings as they are.
 */
const PHOTO_COMPRESSION: Partial<Options> = {
  compressImageMaxWidth: 2048,
  compressImageMaxHeight: 2048,
  compressImageQuality: 0.8,
};

/**
 * Whether the app opens the crop screen for "free" in a second step, after the player has picked a
 * picture. On iOS, the crop screen scales the result to a given size (by default 200 px). It must
 * get the size of the picture, which is only known after picking. On Android, the crop screen must
 * not get a size, because the player could then no longer choose the proportions.
 */
const CROPS_AFTER_PICKING = Platform.OS === 'ios';

function getCropOptions(crop: PictureRequest['crop']): Partial<Options> {
  if (!crop) return {};
  if (crop === 'free') return {cropping: !CROPS_AFTER_PICKING, freeStyleCropEnabled: true};
  const {width, height, isRound = false} = crop;
  return {cropping: true, width, height, cropperCircleOverlay: isRound};
}

const PERMISSION_ERRORS = ['E_NO_LIBRARY_PERMISSION', 'E_NO_CAMERA_PERMISSION'];
/** Players need more time than this to read the system's question and to refuse a permission. */
const MIN_REFUSAL_MS = 500;

/** Lets the player open the app's page in the system settings, for example to allow the camera. */
async function offerSettings({source, cancel, settings}: PictureRequest['labels']): Promise<void> {
  const buttons = {cancelLabel: cancel, confirmLabel: settings};
  if (await showNativeConfirm({title: source, text: '', ...buttons})) await links.openSettings();
}

/**
 * Lets the player choose or take a photo. Returns undefined if the player cancels or an error
 * occurs.
 */
export async function pickPicture({
  source,
  crop,
  labels,
  onPreparationStart,
}: PictureRequest): Promise<PickedPicture | undefined> {
  // Don't call this on iOS. If the player swipes away the system's sheet for access to only some
  // photos, the picker never reports a result, and the caller would wait forever.
  if (Platform.OS === 'android') onPreparationStart?.();
  const options = {
    ...getCropOptions(crop),
    ...PHOTO_COMPRESSION,
    mediaType: 'photo',
    // On iOS, our patch keeps animations unless this is set. Animations can't be cropped.
    forceJpg: Boolean(crop),
    cropperChooseText: labels.done,
    cropperCancelText: labels.cancel,
    loadingLabelText: '',
  } as const;
  const openedAt = Date.now();
  try {
    // Load the library inside `try`, because loading throws if the native module is missing.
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
  } catch (error) {
    const isPermissionMissing = PERMISSION_ERRORS.includes((error as {code?: string}).code ?? '');
    // After a refusal, phones soon stop asking for the permission. Then only the settings help.
    const hasJustRefused = Date.now() >= openedAt + MIN_REFUSAL_MS;
    if (isPermissionMissing && !hasJustRefused) await offerSettings(labels);
    return undefined;
  }
}
