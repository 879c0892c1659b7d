/**
 * A value as one segment of a request path. Ids come from links and people: unescaped, a "/" or
 * ".." in one would steer the call elsewhere.
 */
export function pathSegment(value: string | number): string {
  const text = encodeURIComponent(String(value));
  // Encoded or not, a segment of dots is resolved away by URL parsers, so it can't be a valid id.
  if (/^\.{1,2}$/.test(text)) throw new Error('Not an id');
  return text;
}
