/** Among them the parts of a call, which hold the bearer and what was sent as one text. */
const SECRET_KEYS =
  /password|token|secret|^pin(_?type)?$|^((invite|verify)_?)?code$|authorization|credential|captcha|cookie|^(headers|config|request)$/i;
/** What people write, to each other or to us. */
const PRIVATE_TEXT_KEYS = /^(text|message|body|content|comment)$/i;
const REMOVED = '[removed]';

function redactValues(value: unknown, isPrivate: (key: string) => boolean, depth = 0): unknown {
  if (typeof value !== 'object' || value === null) return value;
  if (depth > 8) return REMOVED;
  if (Array.isArray(value)) return value.map(item => redactValues(item, isPrivate, depth + 1));
  return Object.fromEntries(
    Object.entries(value).map(([key, item]) => [
      key,
      isPrivate(key) ? REMOVED : redactValues(item, isPrivate, depth + 1),
    ]),
  );
}

/** A copy without the values of keys that may hold a secret, fit for a report. */
export function redact(value: unknown): unknown {
  return redactValues(value, key => SECRET_KEYS.test(key));
}

/** The same for what the app has sent, where private texts stand too. */
export function redactRequestBody(value: unknown): unknown {
  return redactValues(value, key => SECRET_KEYS.test(key) || PRIVATE_TEXT_KEYS.test(key));
}
