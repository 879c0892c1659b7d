/**
 * Returns the value at a path as text, or an empty text if the value isn't a primitive. Ignores
 * inherited properties such as `constructor`.
 */
function readValue(data: unknown, keys: string[]): string {
  let value = data;
  for (const key of keys) {
    const hasKey = typeof value === 'object' && value !== null && Object.hasOwn(value, key);
    value = hasKey ? (value as Record<string, unknown>)[key] : undefined;
  }
  return ['string', 'number', 'boolean'].includes(typeof value) ? String(value) : '';
}

/**
 * Returns the value at a path such as "user.games[game].id". The text in brackets is a path, too.
 * The value at that path is used as a single key, even if the value contains dots.
 */
function resolvePath(path: string, data: unknown): string {
  // The keys before each open bracket. `keys` contains those inside the innermost bracket.
  const keysBeforeBrackets: string[][] = [];
  let keys: string[] = [];
  for (const token of path.match(/[[\]]|[^[\].]+/g) ?? []) {
    if (token === '[') {
      keysBeforeBrackets.push(keys);
      keys = [];
    } else if (token === ']') {
      const keyFromBrackets = readValue(data, keys);
      keys = [...(keysBeforeBrackets.pop() ?? []), keyFromBrackets];
    } else {
      keys.push(token);
    }
  }
  const hasUnclosedBracket = keysBeforeBrackets.length > 0;
  return hasUnclosedBracket ? '' : readValue(data, keys);
}

/**
 * Encodes a value for a link, but keeps ":" and ",", because games expect addresses and lists in
 * plain text. Lone surrogates are replaced, because `encodeURIComponent` throws an error for them.
 */
const encodeValue = (text: string) =>
  encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\uFFFD')).replace(
    /%3A|%2C/g,
    decodeURIComponent,
  );

/**
 * Replaces the placeholders of a link, such as "${server.ip}", with encoded values. A value at the
 * very beginning of the link isn't encoded, because it can be a complete link.
 */
export const fillTemplate = (url: string, data: unknown): string =>
  url.replace(/\$\{([^}]*)\}/g, (_, path: string, offset: number) => {
    const value = resolvePath(path, data);
    return offset === 0 ? value : encodeValue(value);
  });
