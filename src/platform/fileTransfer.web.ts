interface Transfer {
  path: string;
  url: string;
  mimeType: string;
  signal: AbortSignal;
}

/** In browsers, `path` is the blob URL of a picked file, which has to be read with `fetch`. */
export async function putFile({path, url, mimeType, signal}: Transfer): Promise<void> {
  const file = await (await fetch(path, {signal})).blob();
  await fetch(url, {method: 'PUT', headers: {'Content-Type': mimeType}, body: file, signal});
}
