import {isRecord} from '#/core/records';

/** The secret arguments of all pending requests. */
const secretsInFlight = new Set<readonly unknown[]>();

export function isSecretInFlight(pathSegment: string): boolean {
  return [...secretsInFlight]
    .flat()
    .some(secret => secret && encodeURIComponent(String(secret)) === pathSegment);
}

/**
 * Removes the details of the request, such as the access token, from an HTTP response or error.
 * Otherwise they would be stored in the state together with the error.
 */
export function stripRequestDetails<T>(result: T): T {
  const {config, response} = (result ?? {}) as {config?: unknown; response?: unknown};
  if (!isRecord(config) || !('method' in config)) return result;
  stripRequestDetails(response);
  const {method, baseURL} = config;
  return Object.assign(result as T & object, {config: {method, baseURL}, request: undefined});
}

/** Sends a request. If the request fails, its secrets are removed from the crash report. */
export async function callWithSecrets<R>(
  secrets: readonly unknown[],
  call: () => Promise<R>,
): Promise<R> {
  secretsInFlight.add(secrets);
  try {
    return await call();
  } finally {
    secretsInFlight.delete(secrets);
  }
}

/**
 * Returns the public arguments of a request, and a list with the values of its secret arguments.
 */
export function splitSecrets<A>(args: A, secretNames: readonly PropertyKey[] | 'all') {
  if (!isRecord(args)) {
    return secretNames === 'all'
      ? {publicArgs: undefined as A, secrets: [args]}
      : {publicArgs: args, secrets: []};
  }
  const fields = Object.entries(args);
  const isSecret = ([name]: [string, unknown]) =>
    secretNames === 'all' || secretNames.includes(name);
  return {
    publicArgs: Object.fromEntries(fields.filter(field => !isSecret(field))) as A,
    secrets: fields.filter(isSecret).map(([, value]) => value),
  };
}
