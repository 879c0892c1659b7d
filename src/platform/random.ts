import * as Crypto from 'expo-crypto';

/** An id that nobody can guess. */
export const randomId = (): string => Crypto.randomUUID();

export const randomBytes = (count: number): Uint8Array => Crypto.getRandomBytes(count);
