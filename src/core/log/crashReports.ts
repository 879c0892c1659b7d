import {redact, redactRequestBody} from '#/core/rest/redact';
import {type CrashDetails, crashReporter} from '#/platform/crashReporter';

/** Sends one report with details of its own; nothing sticks to the reports after it. */
export function reportCrash(error: Error | string, details: CrashDetails = {}): void {
  crashReporter.capture(error, details);
}

export interface LogDetails {
  level?: CrashDetails['level'];
  /** Pairs of a name and a value. */
  extra?: readonly (readonly [string, unknown])[];
}

interface FailedRequest {
  url: string;
  method?: unknown;
  status?: unknown;
  statusText?: unknown;
}

function isFailedRequest(value: unknown): value is FailedRequest {
  return typeof value === 'object' && value !== null && 'url' in value;
}

/** What a failed request may tell. Its headers, body and query can hold secrets. */
function describeRequest({url, method, status, statusText}: FailedRequest): string {
  return JSON.stringify({url: String(url).split('?')[0], method, status, statusText});
}

/** A record is told by what servers say of a failure, and by its form. */
function toError(value: unknown): Error {
  if (value instanceof Error) return value;
  if (typeof value !== 'object' || value === null) return new Error(String(value));
  const {status, code, message} = value as Record<string, unknown>;
  return new Error(JSON.stringify({status, code, message, fields: Object.keys(value)}));
}

/** Reports a logged error: a text as a message, a failed request by name, anything else as it is. */
export function logToSentry(message: unknown = 'error', {level, extra}: LogDetails = {}): void {
  const details: CrashDetails = {
    level,
    extra: extra && {
      ...(isFailedRequest(message) && {requestResponse: describeRequest(message)}),
      ...(redact(
        Object.fromEntries(extra.map(([name, value]) => [name, redactRequestBody(value)])),
      ) as Record<string, unknown>),
    },
  };
  if (typeof message === 'string') reportCrash(message, details);
  else if (isFailedRequest(message)) reportCrash('Request failed', details);
  else reportCrash(toError(message), details);
}
