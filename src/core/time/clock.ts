/** Returns the device's time in epoch milliseconds. */
export function clientTimeNow(): number {
  return Date.now();
}
