import {redact, redactRequestBody} from '#/core/rest/redact';
import {type CrashDetails, crashReporter} from '#/platform/crashReporter';

/** Sends a crash report. The details are only added to this report. */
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

/** Omits the headers, body and query of a failed request, because they can contain secrets. */
function describeRequest({url, method, status, statusText}: FailedRequest): string {
  return JSON.stringify({url: String(url).split('?')[0], method, status, statusText});
}

/**
 * Converts a logged value to an error. An object is reduced to its status, code, message and field
 * names, because other values might be private.
 */
function toError(value: unknown): Error {
  if (value instanceof Error) return value;
  if (typeof value !== 'object' || value === null) return new Error(String(value));
  const {status, code, message} = value as Record<string, unknown>;
  return new Error(JSON.stringify({status, code, message, fields: Object.keys(value)}));
}

/** Sends a logged text, error or failed request as a crash report, but without private data. */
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
