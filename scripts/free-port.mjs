import {createServer} from 'node:net';

/** The wanted port, or the next one that nobody listens on. */
export function freePort(wanted, host) {
  return new Promise(resolve => {
    const server = createServer();
    server.once('error', () => resolve(freePort(wanted + 1)));
    // On macOS, all addresses together can look free although a program listens on localhost.
    const onFree = () => resolve(host ? wanted : freePort(wanted, '127.0.0.1'));
    server.listen(wanted, host, () => server.close(onFree));
  });
}
