import {getSetting} from '#/core/config/settings';

/** Returns the URL of an image that the sandbox generates for this name. */
export const getSampleImageUrl = (kind: 'avatar' | 'cover', name: string) =>
  `${getSetting('ZELVAN_API_BASE_URL')}/pictures/${kind}/${name}.jpg`;
