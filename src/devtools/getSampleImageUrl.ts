import {getSetting} from '#/core/config/settings';

/** The address of a picture that the sandbox draws for a name. */
export const getSampleImageUrl = (kind: 'avatar' | 'cover', name: string) =>
  `${getSetting('ZELVAN_API_BASE_URL')}/pictures/${kind}/${name}.jpg`;
