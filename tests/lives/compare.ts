/** Where two records differ, by their paths; the second has what should be there. */
export function* differences(has: unknown, wants: unknown, path = ''): Generator<string> {
  if (Object.is(has, wants)) return;
  if (!isRecord(has) || !isRecord(wants) || Array.isArray(has) !== Array.isArray(wants)) {
    yield `${path} is ${brief(has)}, not ${brief(wants)}`;
    return;
  }
  if (Array.isArray(has) && Array.isArray(wants) && has.length !== wants.length) {
    yield `${path} is ${brief(has)}, not ${brief(wants)}`;
    return;
  }
  for (const key of new Set([...Object.keys(wants), ...Object.keys(has)])) {
    yield* differences(has[key], wants[key], path ? `${path}.${key}` : key);
  }
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

const brief = (value: unknown): string => (JSON.stringify(value) ?? 'absent').slice(0, 200);

const ID = /[\da-f]{8}-[\da-f-]{27}|\b\d{16}\b/g;

/** One line for all that differ alike, with the first as its example. */
export function families(lines: string[]): string[] {
  const counts = new Map<string, {example: string; count: number}>();
  for (const line of lines) {
    const path = (line.split(' is ')[0] ?? line).replace(ID, '*').replace(/\.\d+(?=\.|$)/g, '.#');
    const family = counts.get(path) ?? {example: line, count: 0};
    counts.set(path, {...family, count: family.count + 1});
  }
  return [...counts.values()].map(({example, count}) =>
    count > 1 ? `${example} (and ${count - 1} like it)` : example,
  );
}
