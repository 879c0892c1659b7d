import isEqual from 'fast-deep-equal';

type Fields = Record<string, unknown>;
export type Key = string | number;

export function isRecord(value: unknown): value is Fields {
  return Object.prototype.toString.call(value) === '[object Object]';
}

/** Whether an id from outside may be a key: "__proto__" or "constructor" would lead out of a map. */
export function isSafeKey(key: unknown): key is Key {
  return (typeof key === 'string' || typeof key === 'number') && !(key in Object.prototype);
}

/** `map[key]` for a key from outside. */
export function getOwn<T>(
  map: Readonly<Record<string, T>> | null | undefined,
  key: Key | null | undefined,
): T | undefined {
  return isSafeKey(key) ? map?.[key] : undefined;
}

/** `map[key] = value` for a key from outside. What has no usable key is dropped. */
export function setOwn<T>(map: Record<string, T>, key: Key | null | undefined, value: T): void {
  if (isSafeKey(key)) map[key] = value;
}

function replaceField(target: Fields, key: string, value: unknown): void {
  // A field that is equal keeps its identity, so that nobody redraws for it.
  if (isSafeKey(key) && !isEqual(target[key], value)) target[key] = value;
}

/** What a push says: a null may stand for a field that it leaves out. */
export const omitNulls = <T extends object>(record: T): T =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null)) as T;

/** Changes a draft: each field of `changes` takes the place of the held one, whole. */
export function shallowMerge(target: object, changes: object): void {
  for (const [key, value] of Object.entries(changes)) replaceField(target as Fields, key, value);
}

/**
 * Changes a draft: records are merged at every depth, and an undefined field says nothing. A list is
 * one value: merged, it would keep who has left.
 */
export function deepMerge(target: object, changes: object): void {
  for (const [key, value] of Object.entries(changes)) {
    const existing = getOwn(target as Fields, key);
    if (isRecord(value) && isRecord(existing)) deepMerge(existing, value);
    else if (value !== undefined) replaceField(target as Fields, key, value);
  }
}

/** Merges a record into the one that a draft holds under this key, or stores it. */
export function mergeOwn<T>(map: Record<string, T>, key: Key | null | undefined, value: T): void {
  if (isSafeKey(key)) deepMerge(map, {[key]: value});
}
