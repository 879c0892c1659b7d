import {createServer} from 'node:net';

/** The wanted port, or the next one that nobody listens on. */
export function freePort(wanted) {
  return new Promise(resolve => {
    const server = createServer();
    server.once('error', () => resolve(freePort(wanted + 1)));
    server.listen(wanted, () => server.close(() => resolve(wanted)));
  });
}
