/** Skips the first pause of the pattern, because patterns start with a vibration in browsers. */
export const vibrate = ([, ...pattern]: number[]): void => {
  globalThis.navigator?.vibrate?.(pattern);
};
