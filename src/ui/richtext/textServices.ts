import {openExternalUrl} from '#/core/externalUrls';

interface TextServices {
  /** Opens the app's own screen for a URL if there is one, otherwise an external app or browser. */
  openAddress: (url: string) => unknown;
}

/** Functions that texts need from higher layers of the app, which sets them at startup. */
export const textServices: TextServices = {openAddress: openExternalUrl};
