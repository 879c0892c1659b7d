export const randomBytes = (count: number): Uint8Array =>
  globalThis.crypto.getRandomValues(new Uint8Array(count));

// Plain http pages other than localhost lack randomUUID, so the id is made of random bytes.
export const randomId = (): string =>
  Array.from(randomBytes(16), byte => byte.toString(16).padStart(2, '0')).join('');
