/** In browsers, a pattern starts with a vibration, so the first pause is skipped. */
export const vibrate = ([, ...pattern]: number[]): void => {
  globalThis.navigator?.vibrate?.(pattern);
};
