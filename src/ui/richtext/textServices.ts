import {openExternalUrl} from '#/core/externalUrls';

interface TextServices {
  /** Opens the app's own screen for a URL if there is one, otherwise an external app or browser. */
  openUrl: (url: string) => unknown;
}

/**
 * Functions that this folder can't import, because they belong to higher layers. The app sets them
 * at startup.
 */
export const textServices: TextServices = {openUrl: openExternalUrl};
