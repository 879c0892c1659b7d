/** Where the extension isn't the type's second half. */
const EXTENSIONS: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/svg+xml': 'svg',
  'image/tiff': 'tif',
  'image/x-icon': 'ico',
  'video/quicktime': 'mov',
};

/** The file extension of a MIME type. */
export const fileExtension = (mimeType: string) =>
  EXTENSIONS[mimeType] ?? mimeType.slice(mimeType.indexOf('/') + 1);
