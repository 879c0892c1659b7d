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

/** The same arguments give the same text, in whatever order their keys stand. */
export function hashRequestArgs(args: unknown): string {
  if (!args) return '';
  return isObject(args) ? hashFields(args) : String(args);
}

/** The key of an answer that is kept whole, under what was asked for. */
export const getPageKey = (args: unknown): string => hashRequestArgs(args) || 'all';

/** The id of a record that is told apart by several values. */
export function generateCustomId(...parts: unknown[]): string {
  return parts.join('|');
}
