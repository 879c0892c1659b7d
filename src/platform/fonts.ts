/** Phones find the app's fonts in the app itself (see app.config.ts). */
export const fonts = {
  load(): void {},
};
