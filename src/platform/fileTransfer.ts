import {File} from 'expo-file-system';

interface Transfer {
  /** The file's path on the device, as returned by a picker. */
  path: string;
  url: string;
  mimeType: string;
  signal: AbortSignal;
}

const toUri = (path: string) => (path.startsWith('/') ? `file://${encodeURI(path)}` : path);

/** Uploads a file directly from the device's storage, without the player's access token. */
export async function putFile({path, url, mimeType, signal}: Transfer): Promise<void> {
  await new File(toUri(path)).upload(url, {
    httpMethod: 'PUT',
    headers: {'Content-Type': mimeType},
    // With the default value "background", an offline iPhone would wait for days instead of
    // failing.
    sessionType: 'foreground',
    signal,
  });
}
