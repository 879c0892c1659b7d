import {isRecord} from '#/core/records';

/** The secret arguments of the calls that are under way. */
const secretsInFlight = new Set<readonly unknown[]>();

export function isSecretInFlight(pathSegment: string): boolean {
  return [...secretsInFlight]
    .flat()
    .some(secret => secret && encodeURIComponent(String(secret)) === pathSegment);
}

/**
 * An HTTP answer and an HTTP error carry the whole call: its body, its query, the bearer. Failures
 * go into actions and the store, so the client lets nothing of it out.
 */
export function stripRequestDetails<T>(result: T): T {
  const {config, response} = (result ?? {}) as {config?: unknown; response?: unknown};
  if (!isRecord(config) || !('method' in config)) return result;
  stripRequestDetails(response);
  const {method, baseURL} = config;
  return Object.assign(result as T & object, {config: {method, baseURL}, request: undefined});
}

/** Makes a call whose report, if it fails, tells nothing of these values. */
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

/** The named fields of some arguments, and the arguments without them. */
export function splitSecrets<A>(args: A, names: readonly PropertyKey[] | 'all') {
  if (!isRecord(args)) {
    return names === 'all'
      ? {publicArgs: undefined as A, secrets: [args]}
      : {publicArgs: args, secrets: []};
  }
  const fields = Object.entries(args);
  const isSecret = ([name]: [string, unknown]) => names === 'all' || names.includes(name);
  return {
    publicArgs: Object.fromEntries(fields.filter(field => !isSecret(field))) as A,
    secrets: fields.filter(isSecret).map(([, value]) => value),
  };
}
