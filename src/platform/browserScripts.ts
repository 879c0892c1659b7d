/** Lets a script that drives a browser reach into the app. Nothing reaches into it on a phone. */
export function exposeToBrowserScripts(_handles: object): void {}
