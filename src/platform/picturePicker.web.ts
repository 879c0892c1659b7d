import type {PickedPicture, PictureRequest} from './picturePicker';

type Size = {width: number; height: number};

/** The maximum width and height of photos, as on phones. */
const MAX_PHOTO_SIZE = 2048;

/**
 * Whether the file is a PNG, GIF or WebP picture. Reads the first bytes of the file, because
 * browsers derive `file.type` from the file's name.
 */
async function isDrawingOrAnimation(file: File): Promise<boolean> {
  const start = new TextDecoder('latin1').decode(await file.slice(0, 12).arrayBuffer());
  return /^(.PNG|GIF8|RIFF....WEBP)/s.test(start);
}

const chooseFile = (source: PictureRequest['source']) =>
  new Promise<File | undefined>(resolve => {
    const input = document.createElement('input');
    input.type = 'file';
    input.accept = 'image/*';
    if (source === 'camera') input.capture = 'environment';
    const close = (file?: File) => {
      input.remove();
      resolve(file);
    };
    input.addEventListener('change', () => close(input.files?.[0]));
    input.addEventListener('cancel', () => close());
    // If the input weren't on the page, Safari would delete it while the dialog is open, and the
    // picture would be lost.
    input.hidden = true;
    document.body.append(input);
    input.click();
  });

/**
 * Scales the picture to the given size, and crops it around its center if the proportions differ,
 * because browsers have no crop screen. The result is a JPEG file without the original's metadata.
 */
function resize(picture: ImageBitmap, {width, height}: Size): Promise<Blob> {
  const canvas = new OffscreenCanvas(width, height);
  const scale = Math.max(width / picture.width, height / picture.height);
  const [scaledWidth, scaledHeight] = [picture.width * scale, picture.height * scale];
  canvas
    .getContext('2d')
    ?.drawImage(
      picture,
      (width - scaledWidth) / 2,
      (height - scaledHeight) / 2,
      scaledWidth,
      scaledHeight,
    );
  return canvas.convertToBlob({type: 'image/jpeg', quality: 0.8});
}

/** Returns undefined if the file must be uploaded as it is. */
async function chooseSize(
  file: File,
  {width, height}: ImageBitmap,
  crop: PictureRequest['crop'],
): Promise<Size | undefined> {
  if (typeof crop === 'object') return crop;
  if (await isDrawingOrAnimation(file)) return undefined;
  const scale = Math.min(1, MAX_PHOTO_SIZE / Math.max(width, height));
  const scaleLength = (length: number) => Math.max(1, Math.round(length * scale));
  return {width: scaleLength(width), height: scaleLength(height)};
}

export async function pickPicture({
  source,
  crop,
  onPreparationStart,
}: PictureRequest): Promise<PickedPicture | undefined> {
  const file = await chooseFile(source);
  if (!file) return undefined;
  onPreparationStart?.();
  const picture = await createImageBitmap(file).catch(() => undefined);
  if (!picture) return undefined;
  const size = await chooseSize(file, picture, crop);
  const blob = size ? await resize(picture, size) : file;
  const {width, height} = size ?? picture;
  const uri = URL.createObjectURL(blob);
  return {path: uri, uri, mime: blob.type, width, height};
}
