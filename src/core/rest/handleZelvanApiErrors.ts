import {reportCrash} from '#/core/log/crashReports';
import {isRecord} from '#/core/records';
import {getFirstServerError, isApiError} from './errors';
import {isSecretInFlight} from './secrets';

const UUID_PATTERN = /[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}/g;

/** The authentication service, whose paths can end with codes or passwords. */
const SECRET_SERVICE = '/auth/v1';

/**
 * In paths of other services, the segment after one of these names is a push token or an invitation
 * code.
 */
const SECRET_PATH_SEGMENTS = /\/(iostoken|googletoken|invite)\/[^/?]+/g;

/** Returns only the names of the sent fields, because their values might be personal. */
function getFieldNames(data: unknown): string[] | undefined {
  try {
    const fields: unknown = typeof data === 'string' ? JSON.parse(data) : data;
    return isRecord(fields) ? Object.keys(fields) : undefined;
  } catch {
    return undefined;
  }
}

function redactUrl(url: string): string {
  return url
    .replace(/\?.*/, '')
    .replace(SECRET_PATH_SEGMENTS, '/$1/[removed]')
    .replace(/[^/]+/g, segment => (isSecretInFlight(segment) ? '[removed]' : segment));
}

/** The limit of 64 characters keeps the search fast in long texts without spaces. */
const EMAIL_PATTERN = /[^\s"'<>(),:;=]{1,64}(@|%40)[^\s"'<>(),:;=]+/g;

/**
 * Removes private data from a server's error message. The message can quote the request path or
 * contain a player's email address.
 */
function redactMessage(message: unknown, path: string, redactedPath: string) {
  if (typeof message !== 'string') return undefined;
  // If the path had to be redacted, the message might quote the secret in it.
  if (path.replace(/\?.*/, '') !== redactedPath) return '[removed]';
  return message.replace(EMAIL_PATTERN, '[removed]');
}

/** Returns the first two segments of a path. They name the operation and contain no secrets. */
function getOperationPath(path: string): string {
  return path.match(/^\/?[^/?]*(\/[^/?]*)?/)?.[0] ?? '';
}

/**
 * Returns the ids in a path, a copy of the path with placeholders instead of these ids, and the
 * last segment that isn't an id.
 */
function describePath(path: string) {
  const ids = path.match(UUID_PATTERN) ?? [];
  let placeholderCount = 0;
  return {
    ids: Object.fromEntries(ids.map((id, i) => [`idPlaceholder${i + 1}`, id])),
    normalizedUrl: path.replace(UUID_PATTERN, () => `idPlaceholder${++placeholderCount}`),
    endpoint: path
      .replace(new RegExp(`/${UUID_PATTERN.source}`, 'g'), '')
      .split('/')
      .pop(),
  };
}

/**
 * Sends a crash report about a failed request. Ids in the path are replaced by placeholders, so
 * that all reports about an endpoint are grouped.
 */
export function handleZelvanApiErrors(error: unknown): void {
  if (!isApiError(error) || !error.response || !error.config?.url) return;
  const {config, response} = error;
  const hasSecretPath = Boolean(config.baseURL?.endsWith(SECRET_SERVICE));
  const url = hasSecretPath ? getOperationPath(error.config.url) : redactUrl(error.config.url);

  const {ids, normalizedUrl, endpoint} = describePath(url);
  const {status, data: body} = response;
  const serverError = typeof body === 'string' ? {message: body} : getFirstServerError(body);

  const commonTags = {
    ...ids,
    ...(endpoint && {endpoint}),
    normalizedUrl,
    service: url.split('/')[1],
    status,
    ...(serverError?.code && {errorCode: serverError.code}),
  };
  reportCrash(new Error('Zelvan API Request failed'), {
    tags: commonTags,
    extra: {
      ...commonTags,
      url,
      params: getFieldNames(config.params),
      data: getFieldNames(config.data),
      method: config.method,
      message: redactMessage(serverError?.message, error.config.url, url),
    },
  });
}
