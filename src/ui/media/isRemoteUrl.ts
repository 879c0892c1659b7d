/** Whether an address leads out to the web. Files, content and data addresses don't. */
export const isRemoteUrl = (url: string) => Boolean(url.split('http')[1]);
