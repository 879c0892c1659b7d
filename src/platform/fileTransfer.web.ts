interface Transfer {
  path: string;
  url: string;
  mimeType: string;
  signal: AbortSignal;
}

/** A browser's picker gives the address of a blob; the browser reads it as it sends it. */
export async function putFile({path, url, mimeType, signal}: Transfer): Promise<void> {
  const file = await (await fetch(path, {signal})).blob();
  await fetch(url, {method: 'PUT', headers: {'Content-Type': mimeType}, body: file, signal});
}
