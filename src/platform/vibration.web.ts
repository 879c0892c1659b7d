/** Browsers begin with a vibration, not with a pause; those of computers can't vibrate. */
export const vibrate = ([, ...pattern]: number[]): void => {
  globalThis.navigator?.vibrate?.(pattern);
};
