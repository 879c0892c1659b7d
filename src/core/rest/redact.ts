const SECRET =
  /password|token|secret|^pin(_?type)?$|^code$|authorization|credential|captcha|cookie/i;
const REMOVED = '[removed]';

/** A copy without the values of keys that may hold a secret, fit for a report. */
export function redact(value: unknown, depth = 0): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if (depth > 8) return REMOVED;
  if (Array.isArray(value)) return value.map(item => redact(item, depth + 1));
  return Object.fromEntries(
    Object.entries(value).map(([key, item]) => [
      key,
      SECRET.test(key) ? REMOVED : redact(item, depth + 1),
    ]),
  );
}
