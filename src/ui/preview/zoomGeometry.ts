// Except for `fitImageToWindow`, these functions handle one axis at a time. `viewLength` is the
// width or height of the view, and `position` is a point along that axis.

/** Limits a translation, so that the zoomed content still covers the whole view. */
export function clampTranslation(translation: number, viewLength: number, scale: number): number {
  'worklet';
  const limit = Math.max((viewLength / 2) * (scale - 1), 0);
  return Math.min(Math.max(translation, -limit), limit);
}

/** Returns the translation that keeps `position` under the fingers while the scale changes. */
export function keepFocalPoint(
  translation: number,
  position: number,
  viewLength: number,
  scaleChange: number,
): number {
  'worklet';
  return translation - scaleChange * (position - viewLength / 2);
}

/** Returns the translation that moves `position` to the center of the view. */
export function centerPoint(position: number, viewLength: number, scale: number): number {
  'worklet';
  return -scale * (position - viewLength / 2);
}

/** Returns the largest size at which the whole image fits into the window. */
export function fitImageToWindow(
  image: {width: number; height: number},
  window: {width: number; height: number},
) {
  const ratio = image.width / image.height || 1;
  const width = Math.min(window.width, window.height * ratio);
  return {width, height: width / ratio};
}
