import type {PickedPicture, PictureRequest} from './picturePicker';

type Size = {width: number; height: number};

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

/** Crops the picture around its center, because browsers have no crop screen. */
function cropToCenter(picture: ImageBitmap, {width, height}: Size): Promise<Blob> {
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
  return canvas.convertToBlob({type: 'image/jpeg'});
}

export async function pickPicture({
  source,
  crop,
}: PictureRequest): Promise<PickedPicture | undefined> {
  const file = await chooseFile(source);
  const picture = file && (await createImageBitmap(file).catch(() => undefined));
  if (!file || !picture) return undefined;
  const size = typeof crop === 'object' ? crop : undefined;
  const blob = size ? await cropToCenter(picture, size) : file;
  const {width, height} = size ?? picture;
  const uri = URL.createObjectURL(blob);
  return {path: uri, uri, mime: blob.type, width, height};
}
