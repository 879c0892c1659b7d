/** The device's now, in epoch milliseconds: the only clock that the app's rules read. */
export function clientTimeNow(): number {
  return Date.now();
}
