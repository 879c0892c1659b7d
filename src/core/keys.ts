import {isRecord} from './records';

type Fields = Record<string, unknown>;

function convertKeys(value: unknown, convert: (key: string) => string): unknown {
  if (Array.isArray(value)) return value.map(item => convertKeys(item, convert));
  if (!isRecord(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, item]) => [convert(key), convertKeys(item, convert)]),
  );
}

function toCamelCase(key: string): string {
  return key.replace(/(?<=[^_])_+([a-z0-9])/gi, (_, next: string) => next.toUpperCase());
}

/**
 * Adds an underscore before each capital and each group of digits: `csgoLevel10` becomes
 * `csgo_level_10`.
 */
function toSnakeCase(key: string): string {
  return key.replace(/[A-Z]|(?<![\d_])\d/g, character => `_${character}`).toLowerCase();
}

/** Converts all keys to camel case, at every depth: `user_type` becomes `userType`. */
export function camelizeKeys<T = unknown>(value: unknown): T {
  return convertKeys(value, toCamelCase) as T;
}

/** Converts all keys to snake case, at every depth: `userType` becomes `user_type`. */
export function decamelize<T = unknown>(value: unknown): T {
  return convertKeys(value, toSnakeCase) as T;
}

/** Like `decamelize`, but omits the given top-level fields. */
export function decamelizeExcludingFields<T = unknown>(
  value: object | null | undefined,
  ...fields: string[]
): T {
  if (!value) return value as T;
  return decamelize(
    Object.fromEntries(Object.entries(value).filter(([key]) => !fields.includes(key))),
  );
}

/** Like `decamelize`, but returns only the given top-level fields. */
export function decamelizeSelectedFields<T = unknown>(
  value: object | null | undefined,
  ...fields: string[]
): T {
  if (!value) return value as T;
  return decamelize(Object.fromEntries(fields.map(key => [key, (value as Fields)[key]])));
}

/** Converts `user_type` to `userType`. Keys without underscores stay unchanged. */
function toMaskKey(key: string): string {
  if (!key.includes('_')) return key;
  return key.toLowerCase().replace(/[-_]([a-z])/g, (_, letter: string) => letter.toUpperCase());
}

/**
 * Returns the paths of all changed fields, such as "text.en,text.de,order". PATCH requests send
 * this list as `update_mask`.
 */
export function getUpdateMask(changes: object): string {
  const collect = (record: object, parent: string): string[] =>
    Object.entries(record).flatMap(([key, value]) => {
      const path = parent ? `${toMaskKey(parent)}.${toMaskKey(key)}` : toMaskKey(key);
      return isRecord(value) ? collect(value, path) : [path];
    });
  return collect(changes, '').join(',');
}
