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
  /** For the outermost view: the ones inside take their direction from it. */
  rootProps: {dir: direction},
};
