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

/** What a fault is about, whoever it befell: a slice, or its words without names and numbers. */
export const familyOf = (fault: string): string =>
  /out of date: \w+/.exec(fault)?.[0] ??
  fault.replace(/^[^' ]+('s other phone)? /, '').replace(/[\da-f]{8}-[\da-f-]{27}|\d+/g, '*');

/** The first of each family, with how many there are. */
export function families(faults: readonly string[]): string[] {
  const byFamily = new Map<string, string[]>();
  for (const fault of faults) {
    const family = familyOf(fault);
    byFamily.set(family, [...(byFamily.get(family) ?? []), fault]);
  }
  return [...byFamily.values()].map(([first, ...others]) =>
    others.length ? `${first} (and ${others.length} like it)` : `${first}`,
  );
}
