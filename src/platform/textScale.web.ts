const STORAGE_KEY = 'textScale';

const scale = Number(globalThis.localStorage?.getItem(STORAGE_KEY)) || 1;

export const useTextScale = () => scale;

/** Enlarges a size by the user's text scale. Browsers don't do this for sizes in px. */
const scaleSize = (px: number, maxScale?: number | null) => px * Math.min(scale, maxScale || scale);

export const textScale = {
  scale: scaleSize,
  scaleLineHeight: scaleSize,
  restartWith(newScale: number): void {
    localStorage.setItem(STORAGE_KEY, String(newScale));
    location.reload();
  },
};
