import {openExternalUrl} from '#/core/externalUrls';

interface TextServices {
  /** Opens a pressed address: in the app where it leads to a screen, else outside. */
  openAddress: (url: string) => unknown;
}

/** What texts use of the rooms above this one, which the app plugs in when it starts. */
export const textServices: TextServices = {openAddress: openExternalUrl};
