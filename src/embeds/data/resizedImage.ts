const BOXES = {big: '&width=800&height=1600', medium: '&width=400&height=800'};

/** The address of a smaller copy of a picture. */
export const makeResizedImageURL = (url: string, size: keyof typeof BOXES) =>
  `${url}${url.includes('?') ? '&' : '?'}action=fit${BOXES[size]}`;
