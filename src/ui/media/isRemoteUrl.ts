/** Whether a URL leads to the web. Local files, `content:` and `data:` URLs don't. */
export const isRemoteUrl = (url: string) => /^https?:\/\//.test(url);
