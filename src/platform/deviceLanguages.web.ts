export const deviceLanguages = (): string[] => [...(globalThis.navigator?.languages ?? [])];
