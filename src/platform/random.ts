import * as Crypto from 'expo-crypto';

/** Returns a random ID that is safe to use as a secret. */
export const randomId = (): string => Crypto.randomUUID();

export const randomBytes = (count: number): Uint8Array => Crypto.getRandomBytes(count);
