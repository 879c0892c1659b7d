const KEY = 'textScale';

const scale = Number(globalThis.localStorage?.getItem(KEY)) || 1;

export const useTextScale = () => scale;

/** Browsers leave texts of a set size as they are, so they are written larger. */
export const textScale = {
  scale: (px: number, maxScale?: number | null) => px * Math.min(scale, maxScale || scale),
  restartWith(newScale: number): void {
    localStorage.setItem(KEY, String(newScale));
    location.reload();
  },
};
