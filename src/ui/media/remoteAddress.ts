/** Whether an address leads out to the web. Files, content and data addresses don't. */
export const isRemoteAddress = (address: string) => Boolean(address.split('http')[1]);
