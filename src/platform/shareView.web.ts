import type {View} from 'react-native';
import {captureRef} from 'react-native-view-shot';
import type {ShareResult} from './share';

/**
 * Gives an image the size and position to which `object-fit` scales its picture. The page looks the
 * same, but `captureRef` ignores `object-fit` and would squash the picture. Returns a function that
 * restores the image.
 */
function replaceObjectFit(image: HTMLImageElement) {
  const {naturalWidth, naturalHeight, clientWidth, clientHeight} = image;
  const {objectFit} = getComputedStyle(image);
  const previousStyle = image.style.cssText;
  if (naturalWidth && naturalHeight && (objectFit === 'cover' || objectFit === 'contain')) {
    const getScale = objectFit === 'cover' ? Math.max : Math.min;
    const scale = getScale(clientWidth / naturalWidth, clientHeight / naturalHeight);
    const [width, height] = [naturalWidth * scale, naturalHeight * scale];
    Object.assign(image.style, {
      inset: 'auto',
      left: `${(clientWidth - width) / 2}px`,
      top: `${(clientHeight - height) / 2}px`,
      width: `${width}px`,
      height: `${height}px`,
    });
  }
  return () => {
    image.style.cssText = previousStyle;
  };
}

/** Downloads the picture instead of sharing it. */
export async function shareView(view: View, title = 'picture'): Promise<ShareResult> {
  const images = (view as unknown as HTMLElement).querySelectorAll('img');
  const restoreImages = Array.from(images, replaceObjectFit);
  const link = document.createElement('a');
  try {
    link.href = await captureRef(view, {format: 'png', result: 'data-uri'});
  } finally {
    for (const restoreImage of restoreImages) restoreImage();
  }
  link.download = `${title}.png`;
  link.click();
  return {isDismissed: false, activity: 'SaveToCameraRoll'};
}
