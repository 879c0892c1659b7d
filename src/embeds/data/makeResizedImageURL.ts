const SIZE_PARAMS = {big: '&width=800&height=1600', medium: '&width=400&height=800'};

/** Returns the URL of a smaller version of an image. */
export const makeResizedImageURL = (url: string, size: keyof typeof SIZE_PARAMS) =>
  `${url}${url.includes('?') ? '&' : '?'}action=fit${SIZE_PARAMS[size]}`;
