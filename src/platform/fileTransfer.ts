import {File} from 'expo-file-system';

interface Transfer {
  /** Where the file lies on the device, as a picker gives it. */
  path: string;
  url: string;
  mimeType: string;
  signal: AbortSignal;
}

const toUri = (path: string) => (path.startsWith('/') ? `file://${encodeURI(path)}` : path);

/** Sends a file's bytes straight from the device's storage, and nothing that says who sends it. */
export async function putFile({path, url, mimeType, signal}: Transfer): Promise<void> {
  await new File(toUri(path)).upload(url, {
    httpMethod: 'PUT',
    headers: {'Content-Type': mimeType},
    // By itself an iPhone would wait for a network, for days, instead of telling that there is none.
    sessionType: 'foreground',
    signal,
  });
}
