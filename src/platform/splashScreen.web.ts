/** Does nothing, because browsers show no splash screen. */
export const splashScreen = {
  preventAutoHide(): void {},
  hide(): void {},
};
