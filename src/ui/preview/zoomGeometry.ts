// One axis at a time: `view` is the length of the view along it, `at` a place in it.

/** How far the content can be moved at this scale without uncovering an edge of the view. */
export function clampTranslation(translation: number, viewLength: number, scale: number): number {
  'worklet';
  const limit = Math.max((viewLength / 2) * (scale - 1), 0);
  return Math.min(Math.max(translation, -limit), limit);
}

/** Where the content must be for the place `at` to stay under the fingers while it grows. */
export function keepFocalPoint(
  translation: number,
  position: number,
  viewLength: number,
  scaleChange: number,
): number {
  'worklet';
  return translation - scaleChange * (position - viewLength / 2);
}

/** Where the content must be for the place `at` to come to the middle of the view. */
export function centerPoint(position: number, viewLength: number, scale: number): number {
  'worklet';
  return -scale * (position - viewLength / 2);
}

/** The largest size of a picture's shape that a window shows whole. */
export function fitImageToWindow(
  image: {width: number; height: number},
  window: {width: number; height: number},
) {
  const ratio = image.width / image.height || 1;
  const width = Math.min(window.width, window.height * ratio);
  return {width, height: width / ratio};
}
