import type {AxiosError} from 'axios';

export interface ServerError {
  code?: string;
  message?: string;
}

/** The error of a call that reached the HTTP client, told apart by its form alone. */
export function isApiError(error: unknown): error is AxiosError {
  return (
    error instanceof Error &&
    Object.hasOwn(error, 'config') &&
    ['request', 'response', 'code'].some(key => Object.hasOwn(error, key))
  );
}

/** Whether a service has turned a call down because it doesn't know the access token. */
export function isTokenRefusal(error: unknown): boolean {
  const answer = (error as AxiosError<{error?: unknown} | undefined> | undefined)?.response;
  return answer?.data?.error === 'invalid_token';
}

/** The first entry of the `errors` list with which the platform's services answer a failure. */
export function firstServerError(body: unknown): ServerError | undefined {
  const errors = (body as {errors?: unknown} | null | undefined)?.errors;
  return Array.isArray(errors) ? errors[0] : undefined;
}

/** The server's own first error when there is one, else the error itself. */
export function extractError(error: unknown): unknown {
  return firstServerError((error as AxiosError | undefined)?.response?.data) ?? error;
}
