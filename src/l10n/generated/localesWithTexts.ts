// Written by "npm run catalogs", so that the app knows this without loading a catalog.
export const LOCALES_WITH_TEXTS: readonly string[] = ["ar","de","en","es","fr","ru","tr"];
