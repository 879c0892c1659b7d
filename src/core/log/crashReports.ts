import {redact} from '#/core/rest/redact';
import {type CrashDetails, crashReporter} from '#/platform/crashReporter';

/** Sends one report with details of its own; nothing sticks to the reports after it. */
export function reportCrash(subject: Error | string, details: CrashDetails = {}): void {
  crashReporter.capture(subject, details);
}

export interface LogDetails {
  level?: CrashDetails['level'];
  /** Pairs of a name and a value. */
  extra?: readonly (readonly [string, unknown])[];
}

function isFailedRequest(value: unknown): value is {url: string} {
  return typeof value === 'object' && value !== null && 'url' in value;
}

/** What a failed request may tell: never its headers or its body, which can hold secrets. */
function describeRequest(request: object): string {
  const {headers: _headers, data: _data, body: _body, ...rest} = request as Record<string, unknown>;
  return JSON.stringify(redact(rest));
}

/** Reports a logged error: a text as a message, a failed request by name, anything else as it is. */
export function logToSentry(message: unknown = 'error', {level, extra}: LogDetails = {}): void {
  const details: CrashDetails = {
    level,
    extra: extra && {
      ...(isFailedRequest(message) && {requestResponse: describeRequest(message)}),
      ...(redact(Object.fromEntries(extra)) as Record<string, unknown>),
    },
  };
  if (typeof message === 'string') reportCrash(message, details);
  else if (isFailedRequest(message)) reportCrash('Request failed', details);
  else reportCrash(message instanceof Error ? message : new Error(String(message)), details);
}
