/**
 * A value as one segment of a request path. Ids come from links and people: unescaped, a "/" or
 * ".." in one would steer the call elsewhere.
 */
export function encodePathSegment(value: string | number): string {
  const text = encodeURIComponent(String(value));
  // Nothing names the whole collection, and URL parsers resolve dots away, encoded or not.
  if (/^\.{0,2}$/.test(text)) throw new Error('Not an id');
  return text;
}
