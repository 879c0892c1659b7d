/**
 * Exposes the handles as a global variable; a later call replaces them.
 */
export function offerRemoteControl(handles: object): void {
  Object.assign(globalThis, {zelvanRemoteControl: handles});
}
