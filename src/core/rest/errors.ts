import type {AxiosError} from 'axios';
import {isRecord} from '#/core/records';

export interface ServerError {
  code?: string;
  message?: string;
}

/** Whether an error comes from the HTTP client, judged by its fields. */
export function isApiError(error: unknown): error is AxiosError {
  return (
    error instanceof Error &&
    Object.hasOwn(error, 'config') &&
    ['request', 'response', 'code'].some(key => Object.hasOwn(error, key))
  );
}

/** Whether a service has rejected a request because of its access token. */
export function isInvalidTokenError(error: unknown): boolean {
  const response = (error as AxiosError<{error?: unknown} | undefined> | undefined)?.response;
  return response?.data?.error === 'invalid_token';
}

/** Returns the first entry of the `errors` list in an error response of the platform. */
export function getFirstServerError(body: unknown): ServerError | undefined {
  const errors = (body as {errors?: unknown} | null | undefined)?.errors;
  return Array.isArray(errors) ? errors[0] : undefined;
}

/** Returns the first error in the server's response, or the error itself if there is none. */
export function extractError(error: unknown): unknown {
  return getServerError(error) ?? error;
}

interface Failure {
  response?: {data?: {message?: unknown}};
  result?: {data?: unknown};
  message?: unknown;
}

const toNonEmptyString = (value: unknown) =>
  typeof value === 'string' && value ? value : undefined;

/** Returns the first error in the server's response to a failed request. */
export function getServerError(error: unknown): ServerError | undefined {
  const {response, result} = (error ?? {}) as Failure;
  return getFirstServerError(response?.data) ?? getFirstServerError(result?.data);
}

/**
 * Returns the server's error code or, without one, that of the HTTP client, such as "ERR_NETWORK".
 */
export function getErrorCode(error: unknown): string | undefined {
  return isApiError(error) ? (getServerError(error) ?? error).code : undefined;
}

/** Returns the server's error message, or else the fallback, or else the error's own message. */
export function getErrorMessage(error: unknown, fallback: string): string;
export function getErrorMessage(error: unknown): string | undefined;
export function getErrorMessage(error: unknown, fallback?: string): string | undefined {
  const {response, message} = (error ?? {}) as Failure;
  const serverMessage =
    toNonEmptyString(response?.data?.message) ?? toNonEmptyString(getServerError(error)?.message);
  return serverMessage ?? fallback ?? toNonEmptyString(message) ?? toNonEmptyString(error);
}

/** Returns the HTTP status of a failed request, or undefined if there was no response. */
export const getHttpStatus = (error: unknown): number | undefined =>
  isApiError(error) ? error.response?.status : undefined;

/**
 * Whether a service has rejected the request, so that nothing has changed on the server. After any
 * other error, the service might have processed the request.
 */
export const isClientError = (error: unknown): boolean => (getHttpStatus(error) ?? 500) < 500;

/** Thrown when a service reports a missing record with an empty payload instead of a 404. */
export class NotFoundError extends Error {}

/** Thrown when the response has no body, although a record was requested. */
export class NoContentError extends Error {}

/** Whether a service has reported that a record doesn't exist. */
export const isNotFound = (error: unknown): boolean =>
  error instanceof NotFoundError || getHttpStatus(error) === 404;

const REFUSAL_STATUSES: unknown[] = [400, 403];

/**
 * Like `isNotFound`, but for records that many users don't have. Some services then return an empty
 * response, a 400 or a 403 instead of a 404. These responses only count if no record is cached,
 * because they don't prove that a record was deleted.
 */
export function isMissingRecordError(error: unknown, cachedRecord?: unknown): boolean {
  if (isNotFound(error)) return true;
  if (cachedRecord) return false;
  if (error instanceof NoContentError) return true;
  const isRefusal = REFUSAL_STATUSES.includes(getHttpStatus(error));
  const hasJsonBody = isRecord((error as AxiosError | undefined)?.response?.data);
  return isRefusal && hasJsonBody && !isInvalidTokenError(error);
}
