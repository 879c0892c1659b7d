const STORAGE_KEY = 'textScale';

const scale = Number(globalThis.localStorage?.getItem(STORAGE_KEY)) || 1;

export const useTextScale = () => scale;

/** Enlarges font sizes by the user's text scale. Browsers don't do this for sizes in px. */
export const textScale = {
  scale: (px: number, maxScale?: number | null) => px * Math.min(scale, maxScale || scale),
  restartWith(newScale: number): void {
    localStorage.setItem(STORAGE_KEY, String(newScale));
    location.reload();
  },
};
