/** Follows own keys alone, and gives only what can stand in an address. */
function readValue(data: unknown, keys: string[]): string {
  let value = data;
  for (const key of keys) {
    const hasKey = typeof value === 'object' && value !== null && Object.hasOwn(value, key);
    value = hasKey ? (value as Record<string, unknown>)[key] : undefined;
  }
  return ['string', 'number', 'boolean'].includes(typeof value) ? String(value) : '';
}

/** In "a[b.c].d" the value at "b.c" is one key of the path. A value is never read as a path. */
function resolvePath(path: string, data: unknown): string {
  const outerKeys: string[][] = [];
  let keys: string[] = [];
  for (const token of path.match(/[[\]]|[^[\].]+/g) ?? []) {
    if (token === '[') {
      outerKeys.push(keys);
      keys = [];
    } else if (token === ']') keys = [...(outerKeys.pop() ?? []), readValue(data, keys)];
    else keys.push(token);
  }
  return outerKeys.length ? '' : readValue(data, keys);
}

/**
 * Games read addresses and lists as they stand, with their ":" and ",". Half of a surrogate pair can't
 * be encoded.
 */
const encodeValue = (text: string) =>
  encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\uFFFD')).replace(
    /%3A|%2C/g,
    decodeURIComponent,
  );

/** Fills the placeholders of a link. Only one that opens the link may be more than a part of it. */
export const fillTemplate = (url: string, data: unknown): string =>
  url.replace(/\$\{([^}]*)\}/g, (_, path: string, offset: number) => {
    const value = resolvePath(path, data);
    return offset === 0 ? value : encodeValue(value);
  });
