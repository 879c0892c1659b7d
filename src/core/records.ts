import isEqual from 'fast-deep-equal';

type Fields = Record<string, unknown>;
export type Key = string | number;

export function isRecord(value: unknown): value is Fields {
  return Object.prototype.toString.call(value) === '[object Object]';
}

/**
 * Whether an id from a server or a link can be used as an object's key. Keys such as `__proto__`
 * and `constructor` would access the object's prototype.
 */
export function isSafeKey(key: unknown): key is Key {
  return (typeof key === 'string' || typeof key === 'number') && !(key in Object.prototype);
}

/** Returns `map[key]`, or undefined for an unsafe key. */
export function getOwn<T>(
  map: Readonly<Record<string, T>> | null | undefined,
  key: Key | null | undefined,
): T | undefined {
  return isSafeKey(key) ? map?.[key] : undefined;
}

/** Sets `map[key]`, but ignores an unsafe key. */
export function setOwn<T>(map: Record<string, T>, key: Key | null | undefined, value: T): void {
  if (isSafeKey(key)) map[key] = value;
}

function replaceField(target: Fields, key: string, value: unknown): void {
  // Keep the old object if the new one is equal, so that components don't rerender.
  if (isSafeKey(key) && !isEqual(target[key], value)) target[key] = value;
}

/** Removes null fields, because events can contain null for fields that haven't changed. */
export const omitNulls = <T extends object>(record: T): T =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => value !== null)) as T;

/** Merges changes into an Immer draft. Each changed field is replaced completely. */
export function shallowMerge(target: object, changes: object): void {
  for (const [key, value] of Object.entries(changes)) replaceField(target as Fields, key, value);
}

/**
 * Merges changes into an Immer draft at every depth, and ignores undefined fields. Lists are
 * replaced, because a merged list would keep removed items.
 */
export function deepMerge(target: object, changes: object): void {
  for (const [key, value] of Object.entries(changes)) {
    const existing = getOwn(target as Fields, key);
    if (isRecord(value) && isRecord(existing)) deepMerge(existing, value);
    else if (value !== undefined) replaceField(target as Fields, key, value);
  }
}

/** Merges a record into the entry with this key, or adds the record. An unsafe key is ignored. */
export function mergeOwn<T>(map: Record<string, T>, key: Key | null | undefined, value: T): void {
  if (isSafeKey(key)) deepMerge(map, {[key]: value});
}
