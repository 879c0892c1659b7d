import isEqual from 'fast-deep-equal';
import {getOwn, isRecord, setOwn} from '#/core/records';

// What differs between two versions of a match's configuration.

type Fields = Record<string, unknown>;
type Path = (string | number)[];

const childOf = (value: unknown, key: string | number): unknown =>
  typeof value === 'object' && value !== null ? getOwn(value as Fields, String(key)) : undefined;

const valueAt = (root: unknown, path: Path) => path.reduce(childOf, root);

function keysToCompare(a: unknown, b: unknown): Path | undefined {
  if (Array.isArray(a) && Array.isArray(b)) return [...(a.length > b.length ? a : b).keys()];
  return isRecord(a) && isRecord(b) ? Object.keys({...a, ...b}) : undefined;
}

function changedPaths(a: unknown, b: unknown, path: Path = []): Path[] {
  const keys = keysToCompare(a, b);
  if (!keys) return isEqual(a, b) ? [] : [path];
  return keys.flatMap(key => changedPaths(childOf(a, key), childOf(b, key), [...path, key]));
}

/** A new record. Lists are taken whole, and a key without a value changes nothing. */
export function merge(base: Fields, changes: Fields): Fields {
  const merged = {...base};
  for (const [key, value] of Object.entries(changes)) {
    const held = getOwn(base, key);
    if (value !== undefined)
      setOwn(merged, key, isRecord(held) && isRecord(value) ? merge(held, value) : value);
  }
  return merged;
}

/** The changed branches alone: a list whole, and null for what is gone. */
export function diff(base: Fields, changed: Fields): Fields {
  return changedPaths(base, changed)
    .filter(path => !path.includes('$$hashKey'))
    .reduce<Fields>((result, path) => {
      const inList = path.findIndex(key => typeof key === 'number');
      const keys = inList < 0 ? path : path.slice(0, inList);
      const branch = keys.reduceRight<unknown>(
        (value, key) => ({[key]: value}),
        valueAt(changed, keys) ?? null,
      );
      return merge(result, branch as Fields);
    }, {});
}

const OVERVIEW_FIELDS: Path = ['expire_seconds', 'round'];

/** The path of the node whose value or vote has changed there. */
function nodePathOf(path: Path): Path | undefined {
  const values = path.lastIndexOf('values');
  const isNext = (key: string) => path.lastIndexOf(key) === values + 1;
  return values >= 0 && (isNext('value') || isNext('voting_steps'))
    ? path.slice(0, values)
    : undefined;
}

export function getModifiedNodes(base: Fields, changes: Fields) {
  const merged = merge(base, changes);
  const overview: Fields = {};
  const nodes = new Map<string, {path: Path; node: unknown}>();

  for (const changed of changedPaths(base, merged)) {
    const [first, second = ''] = changed;
    if (
      first === 'overview' &&
      OVERVIEW_FIELDS.includes(second) &&
      changed.lastIndexOf(second) === 1
    ) {
      overview[second] = valueAt(merged, [first, second]);
      continue;
    }
    const path = nodePathOf(changed);
    const node = path && valueAt(merged, path);
    if (path && node) nodes.set(path.join('#'), {path, node});
  }

  return {
    ...(Object.keys(overview).length > 0 && {overview}),
    ...(nodes.size > 0 && {tree: [...nodes.values()]}),
  };
}
