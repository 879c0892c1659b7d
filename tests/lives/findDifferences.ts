/** Yields a description of each difference between two values, including the path. */
export function* findDifferences(actual: unknown, expected: unknown, path = ''): Generator<string> {
  if (Object.is(actual, expected)) return;
  if (
    !isRecord(actual) ||
    !isRecord(expected) ||
    Array.isArray(actual) !== Array.isArray(expected)
  ) {
    yield `${path} is ${toShortText(actual)}, not ${toShortText(expected)}`;
    return;
  }
  if (Array.isArray(actual) && Array.isArray(expected) && actual.length !== expected.length) {
    yield `${path} is ${toShortText(actual)}, not ${toShortText(expected)}`;
    return;
  }
  for (const key of new Set([...Object.keys(expected), ...Object.keys(actual)])) {
    yield* findDifferences(actual[key], expected[key], path ? `${path}.${key}` : key);
  }
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

const toShortText = (value: unknown): string => (JSON.stringify(value) ?? 'absent').slice(0, 200);

/**
 * Returns a text that similar faults have in common: the name of the outdated slice, or the fault's
 * description without names and numbers.
 */
export const getFaultFamily = (fault: string): string =>
  /out of date: \w+/.exec(fault)?.[0] ??
  fault.replace(/^[^' ]+('s other phone)? /, '').replace(/[\da-f]{8}-[\da-f-]{27}|\d+/g, '*');

/** Returns the first fault of each family, and how many similar faults there are. */
export function groupFaults(faults: readonly string[]): string[] {
  const byFamily = new Map<string, string[]>();
  for (const fault of faults) {
    const family = getFaultFamily(fault);
    byFamily.set(family, [...(byFamily.get(family) ?? []), fault]);
  }
  return [...byFamily.values()].map(([first, ...others]) =>
    others.length ? `${first} (and ${others.length} similar faults)` : `${first}`,
  );
}
