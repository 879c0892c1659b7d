export function exposeToBrowserScripts(handles: object): void {
  Object.assign(globalThis, {zelvanRemoteControl: handles});
}
