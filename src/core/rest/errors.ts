import type {AxiosError} from 'axios';
import {isRecord} from '#/core/records';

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
export function isInvalidTokenError(error: unknown): boolean {
  const response = (error as AxiosError<{error?: unknown} | undefined> | undefined)?.response;
  return response?.data?.error === 'invalid_token';
}

/** The first entry of the `errors` list with which the platform's services answer a failure. */
export function getFirstServerError(body: unknown): ServerError | undefined {
  const errors = (body as {errors?: unknown} | null | undefined)?.errors;
  return Array.isArray(errors) ? errors[0] : undefined;
}

/** The server's own first error when there is one, else the error itself. */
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

/** The first of the errors with which a service has turned a call down. */
export function getServerError(error: unknown): ServerError | undefined {
  const {response, result} = (error ?? {}) as Failure;
  return getFirstServerError(response?.data) ?? getFirstServerError(result?.data);
}

/** The code of that error; without one the client's own, such as that of a lost network. */
export function getErrorCode(error: unknown): string | undefined {
  return isApiError(error) ? (getServerError(error) ?? error).code : undefined;
}

/** Why something has failed: in the service's words, else the fallback, else the error's own. */
export function getErrorMessage(error: unknown, fallback: string): string;
export function getErrorMessage(error: unknown): string | undefined;
export function getErrorMessage(error: unknown, fallback?: string): string | undefined {
  const {response, message} = (error ?? {}) as Failure;
  const serverMessage =
    toNonEmptyString(response?.data?.message) ?? toNonEmptyString(getServerError(error)?.message);
  return serverMessage ?? fallback ?? toNonEmptyString(message) ?? toNonEmptyString(error);
}

/** The HTTP status of a failure; nothing where no answer came. */
export const getHttpStatus = (error: unknown): number | undefined =>
  isApiError(error) ? error.response?.status : undefined;

/** The service itself has said no. After any other failure it may have said yes. */
export const isClientError = (error: unknown): boolean => (getHttpStatus(error) ?? 500) < 500;

/** A service has answered that there is no such thing, with an empty payload in the place of a 404. */
export class NotFoundError extends Error {}

/** An answer without a body, where a record was asked for. */
export class NoContentError extends Error {}

/** Whether a service has said that there is no such thing. Any other failure says nothing of it. */
export const isNotFound = (error: unknown): boolean =>
  error instanceof NotFoundError || getHttpStatus(error) === 404;

const REFUSAL_STATUSES: unknown[] = [400, 403];

/**
 * The same for what a player may well not have. Some services say so with an answer without a body, or
 * by refusing in their own words: enough where nothing is held, and no reason to let go of what is.
 */
export const isMissingRecordError = (error: unknown, cachedRecord?: unknown): boolean =>
  isNotFound(error) ||
  (!cachedRecord &&
    (error instanceof NoContentError ||
      (REFUSAL_STATUSES.includes(getHttpStatus(error)) &&
        isRecord((error as AxiosError).response?.data) &&
        !isInvalidTokenError(error))));
