/** A browser shows no launch picture. */
export const splashScreen = {
  keep(): void {},
  hide(): void {},
};
