/** A browser shows no launch picture. */
export const splashScreen = {
  preventAutoHide(): void {},
  hide(): void {},
};
