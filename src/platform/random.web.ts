export const randomBytes = (count: number): Uint8Array =>
  globalThis.crypto.getRandomValues(new Uint8Array(count));

// `randomUUID` is missing on pages that use plain HTTP, except on localhost. So use random bytes.
export const randomId = (): string =>
  Array.from(randomBytes(16), byte => byte.toString(16).padStart(2, '0')).join('');
