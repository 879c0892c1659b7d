/** Gives end-to-end tests in a browser access to the app. Does nothing on phones. */
export function exposeToBrowserScripts(_handles: object): void {}
