/**
 * Copies the browser's languages, or returns an empty array if there is no `navigator`.
 */
export const getDeviceLanguages = (): string[] => [...(globalThis.navigator?.languages ?? [])];
