/**
 * Names of fields that can contain secrets. For example, `headers`, `config` and `request` of an
 * HTTP error contain the access token.
 */
const SECRET_KEYS =
  /password|token|secret|^pin(_?type)?$|^((invite|verify)_?)?code$|authorization|credential|captcha|cookie|^(headers|config|request)$/i;
/** Fields with texts that users have written. */
const PRIVATE_TEXT_KEYS = /^(text|message|body|content|comment)$/i;
const REMOVED = '[removed]';

function redactValues(value: unknown, isPrivate: (key: string) => boolean, depth = 0): unknown {
  if (typeof value !== 'object' || value === null) return value;
  // An object can contain itself, so stop at some depth.
  if (depth > 8) return REMOVED;
  if (Array.isArray(value)) return value.map(item => redactValues(item, isPrivate, depth + 1));
  return Object.fromEntries(
    Object.entries(value).map(([key, item]) => [
      key,
      isPrivate(key) ? REMOVED : redactValues(item, isPrivate, depth + 1),
    ]),
  );
}

/** Returns a copy for crash reports, without the values of fields that can contain secrets. */
export function redact(value: unknown): unknown {
  return redactValues(value, key => SECRET_KEYS.test(key));
}

/** Like `redact`, but for request bodies, which can also contain private messages. */
export function redactRequestBody(value: unknown): unknown {
  return redactValues(value, key => SECRET_KEYS.test(key) || PRIVATE_TEXT_KEYS.test(key));
}
