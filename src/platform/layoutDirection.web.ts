const KEY = 'rightToLeft';

const isRightToLeft = globalThis.localStorage?.getItem(KEY) === 'true';
const direction = isRightToLeft ? 'rtl' : 'ltr';
if (globalThis.document) document.documentElement.dir = direction;

export const layoutDirection = {
  isRightToLeft,
  needsManualMirroring: isRightToLeft,
  async restartWith(isRightToLeft: boolean): Promise<void> {
    localStorage.setItem(KEY, String(isRightToLeft));
    location.reload();
  },
  /** Props for the root view. All other views inherit the direction. */
  rootProps: {dir: direction},
};
