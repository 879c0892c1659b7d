type Fields = Record<string, unknown>;

function isObject(value: unknown): value is Fields {
  return typeof value === 'object' && value !== null;
}

function hashFields(record: Fields): string {
  return Object.keys(record)
    .sort()
    .map(key => `${key}|${hashValue(record[key])}`)
    .join('/');
}

function hashValue(value: unknown): string {
  if (value instanceof Date) return String(value.getTime());
  if (Array.isArray(value)) return `(${value.map(hashValue).join('/')})`;
  return isObject(value) ? `(${hashFields(value)})` : String(value);
}

/** Returns the same string for equal arguments, regardless of the order of their keys. */
export function hashRequestArgs(args: unknown): string {
  if (!args) return '';
  return isObject(args) ? hashFields(args) : String(args);
}

/** Returns the key under which the whole response to a request with these arguments is stored. */
export const getPageKey = (args: unknown): string => hashRequestArgs(args) || 'all';

/** Creates the id of a record that is identified by several values. */
export function generateCustomId(...parts: unknown[]): string {
  return parts.join('|');
}
