import isEqual from 'fast-deep-equal';
import {getOwn, isRecord, setOwn} from '#/core/records';

// These functions compare and merge two versions of a match configuration.

type Fields = Record<string, unknown>;
type Path = (string | number)[];

const getChild = (value: unknown, key: string | number): unknown =>
  typeof value === 'object' && value !== null ? getOwn(value as Fields, String(key)) : undefined;

const getValueAt = (root: unknown, path: Path) => path.reduce(getChild, root);

function getKeysToCompare(a: unknown, b: unknown): Path | undefined {
  if (Array.isArray(a) && Array.isArray(b)) return [...(a.length > b.length ? a : b).keys()];
  return isRecord(a) && isRecord(b) ? Object.keys({...a, ...b}) : undefined;
}

function findChangedPaths(a: unknown, b: unknown, path: Path = []): Path[] {
  const keys = getKeysToCompare(a, b);
  if (!keys) return isEqual(a, b) ? [] : [path];
  return keys.flatMap(key => findChangedPaths(getChild(a, key), getChild(b, key), [...path, key]));
}

/**
 * Returns a copy of `base` with the changes applied. Nested objects are merged, arrays are replaced
 * as a whole, and undefined values are ignored.
 */
export function merge(base: Fields, changes: Fields): Fields {
  const merged = {...base};
  for (const [key, value] of Object.entries(changes)) {
    const baseValue = getOwn(base, key);
    if (value !== undefined)
      setOwn(merged, key, isRecord(baseValue) && isRecord(value) ? merge(baseValue, value) : value);
  }
  return merged;
}

/**
 * Returns the fields of `changed` that differ from `base`, with the same nesting. A changed array
 * is returned as a whole, and a removed value as null. Ignores `$$hashKey`, which AngularJS adds to
 * objects.
 */
export function diff(base: Fields, changed: Fields): Fields {
  return findChangedPaths(base, changed)
    .filter(path => !path.includes('$$hashKey'))
    .reduce<Fields>((result, path) => {
      const arrayIndexPosition = path.findIndex(key => typeof key === 'number');
      const keys = arrayIndexPosition < 0 ? path : path.slice(0, arrayIndexPosition);
      const branch = keys.reduceRight<unknown>(
        (value, key) => ({[key]: value}),
        getValueAt(changed, keys) ?? null,
      );
      return merge(result, branch as Fields);
    }, {});
}

const OVERVIEW_FIELDS: Path = ['expire_seconds', 'round'];

/**
 * Returns the path of the settings node to which a changed path belongs. Returns undefined if
 * neither the node's value nor its voting steps have changed.
 */
function getNodePath(changedPath: Path): Path | undefined {
  const valuesIndex = changedPath.lastIndexOf('values');
  const isDirectlyInValues = (key: string) => changedPath.lastIndexOf(key) === valuesIndex + 1;
  return valuesIndex >= 0 && (isDirectlyInValues('value') || isDirectlyInValues('voting_steps'))
    ? changedPath.slice(0, valuesIndex)
    : undefined;
}

/**
 * Returns the overview fields and settings nodes that `changes` affects, with their new values.
 * Ignores other changes, such as those of labels.
 */
export function getModifiedNodes(base: Fields, changes: Fields) {
  const merged = merge(base, changes);
  const overview: Fields = {};
  const nodes = new Map<string, {path: Path; node: unknown}>();

  for (const changedPath of findChangedPaths(base, merged)) {
    const [section, field = ''] = changedPath;
    // The last condition excludes a nested field with the same name.
    const isOverviewField =
      section === 'overview' &&
      OVERVIEW_FIELDS.includes(field) &&
      changedPath.lastIndexOf(field) === 1;
    if (isOverviewField) {
      overview[field] = getValueAt(merged, [section, field]);
      continue;
    }
    const path = getNodePath(changedPath);
    const node = path && getValueAt(merged, path);
    if (path && node) nodes.set(path.join('#'), {path, node});
  }

  return {
    ...(Object.keys(overview).length > 0 && {overview}),
    ...(nodes.size > 0 && {tree: [...nodes.values()]}),
  };
}
