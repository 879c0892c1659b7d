import axios from 'axios';

const pendingRequests = new Set<Promise<unknown>>();

/**
 * Uses Node's HTTP client without timeouts. Compiling a screen's modules can block this process,
 * which also runs the sandbox, for longer than the app waits for a response.
 */
export function watchRequests(): void {
  const send = axios.getAdapter('http');
  axios.defaults.adapter = config => {
    const request = send({...config, timeout: 0});
    pendingRequests.add(request);
    const remove = () => pendingRequests.delete(request);
    request.then(remove, remove);
    return request;
  };
}

export const hasPendingRequests = (): boolean => pendingRequests.size > 0;
