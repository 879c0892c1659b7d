const KEY = 'textScale';

const scale = Number(globalThis.localStorage?.getItem(KEY)) || 1;

export const useTextScale = () => scale;

/** Calculates larger font sizes, because browsers don't enlarge texts with a fixed size. */
export const textScale = {
  scale: (px: number, maxScale?: number | null) => px * Math.min(scale, maxScale || scale),
  restartWith(newScale: number): void {
    localStorage.setItem(KEY, String(newScale));
    location.reload();
  },
};
