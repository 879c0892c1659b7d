/**
 * Encodes a value as one segment of a request path. Ids can come from links or users, and an
 * unescaped "/" or ".." would change the path.
 */
export function encodePathSegment(value: string | number): string {
  const text = encodeURIComponent(String(value));
  // Reject an empty id, because the path would then lead to the whole collection. Also reject "."
  // and "..", because URL parsers resolve them even if they are encoded.
  if (/^\.{0,2}$/.test(text)) throw new Error('Not a valid id');
  return text;
}
