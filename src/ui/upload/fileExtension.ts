/** MIME types whose file extension differs from the part after the slash. */
const EXTENSIONS: Record<string, string> = {
  'image/jpeg': 'jpg',
  'image/svg+xml': 'svg',
  'image/tiff': 'tif',
  'image/x-icon': 'ico',
  'video/quicktime': 'mov',
};

export const fileExtension = (mimeType: string) =>
  EXTENSIONS[mimeType] ?? mimeType.slice(mimeType.indexOf('/') + 1);
