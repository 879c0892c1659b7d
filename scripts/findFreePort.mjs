import {createServer} from 'node:net';

/** Returns the preferred port, or the next free port after it. */
export function findFreePort(preferredPort, host) {
  return new Promise(resolve => {
    const server = createServer();
    server.once('error', () => resolve(findFreePort(preferredPort + 1)));
    // On macOS, a port can seem free on all addresses together although a program uses the port on
    // localhost. Check localhost too.
    const onFree = () => resolve(host ? preferredPort : findFreePort(preferredPort, '127.0.0.1'));
    server.listen(preferredPort, host, () => server.close(onFree));
  });
}
