import {createServer} from 'node:net';

/** The preferredPort port, or the next one that nobody listens on. */
export function findFreePort(preferredPort, host) {
  return new Promise(resolve => {
    const server = createServer();
    server.once('error', () => resolve(findFreePort(preferredPort + 1)));
    // On macOS, all addresses together can look free although a program listens on localhost.
    const onFree = () => resolve(host ? preferredPort : findFreePort(preferredPort, '127.0.0.1'));
    server.listen(preferredPort, host, () => server.close(onFree));
  });
}
