/** Does nothing, because the fonts are built into the app on phones (see app.config.ts). */
export const fonts = {
  load(): void {},
};
