/** Encodes the record as a query string, with spaces as `%20`. */
export function toQueryParams(record: Record<string, string | number | boolean>): string {
  return Object.entries(record)
    .map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`)
    .join('&');
}

export function trimObjectValues<T extends object>(record?: T | null): T {
  return Object.fromEntries(
    Object.entries(record ?? {}).map(([key, value]) => [
      key,
      typeof value === 'string' ? value.trim() : value,
    ]),
  ) as T;
}

/** Puts a single value in an array. Arrays stay unchanged, and undefined becomes an empty array. */
export function ensureArray<T>(value: T | T[] | undefined): T[] {
  if (value === undefined) return [];
  return Array.isArray(value) ? value : [value];
}

/** Appends items in place. Unlike `push(...items)`, this also works with very long lists. */
export function fastConcat<T>(target: T[], items?: readonly T[] | null): T[] {
  for (const item of items ?? []) target.push(item);
  return target;
}

export function isEmptyObject(value?: object | null): boolean {
  if (!value) return false;
  return Object.getPrototypeOf(value) === Object.prototype && Object.keys(value).length === 0;
}
