import {reportCrash} from '#/core/log/crashReports';
import {isRecord} from '#/core/records';
import {firstServerError, isApiError} from './errors';
import {isSecretUnderWay} from './secrets';

const ID = /[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}/g;

/** The service of logins: the ends of its paths are codes and passwords. */
const SECRET_SERVICE = '/auth/v1';

/** In other paths, a push token or the code of an invite follows these. */
const BEFORE_SECRET = /\/(iostoken|googletoken|invite)\/[^/?]+/g;

/** What was sent is told by the names of its fields alone: any value may be personal. */
function fieldsOf(sent: unknown): string[] | undefined {
  try {
    const fields: unknown = typeof sent === 'string' ? JSON.parse(sent) : sent;
    return isRecord(fields) ? Object.keys(fields) : undefined;
  } catch {
    return undefined;
  }
}

function withoutSecrets(url: string): string {
  return url
    .replace(/\?.*/, '')
    .replace(BEFORE_SECRET, '/$1/[removed]')
    .replace(/[^/]+/g, segment => (isSecretUnderWay(segment) ? '[removed]' : segment));
}

/** The limit keeps a long text without spaces from taking for ever. */
const E_MAIL = /[^\s"'<>(),:;=]{1,64}(@|%40)[^\s"'<>(),:;=]+/g;

/**
 * A gateway's page or a service's complaint may quote the path, and with it what was removed; or
 * the address of a player.
 */
function withoutQuotedSecrets(message: unknown, path: string, shownPath: string) {
  if (typeof message !== 'string') return undefined;
  if (path.replace(/\?.*/, '') !== shownPath) return '[removed]';
  return message.replace(E_MAIL, '[removed]');
}

/** The first two segments, which name the operation. */
function beginningOf(path: string): string {
  return path.match(/^\/?[^/?]*(\/[^/?]*)?/)?.[0] ?? '';
}

/**
 * Reports a failed call of the platform's services. The ids in its path become placeholders, so
 * that reports of one endpoint stand together.
 */
export function handleZelvanApiErrors(error: unknown): void {
  if (!isApiError(error) || !error.response || !error.config?.url) return;
  const {config, response} = error;
  const isSecret = Boolean(config.baseURL?.endsWith(SECRET_SERVICE));
  const url = isSecret ? beginningOf(error.config.url) : withoutSecrets(error.config.url);

  const ids = url.match(ID) ?? [];
  const placeholders = Object.fromEntries(ids.map((id, i) => [`idPlaceholder${i + 1}`, id]));
  let number = 0;
  const normalizedUrl = url.replace(ID, () => `idPlaceholder${++number}`);
  const endpoint = url
    .replace(new RegExp(`/${ID.source}`, 'g'), '')
    .split('/')
    .pop();
  const {status, data: body} = response;
  const serverError = typeof body === 'string' ? {message: body} : firstServerError(body);

  const shared = {
    ...placeholders,
    ...(endpoint && {endpoint}),
    normalizedUrl,
    service: url.split('/')[1],
    status,
    ...(serverError?.code && {errorCode: serverError.code}),
  };
  reportCrash(new Error('Zelvan API Request failed'), {
    tags: shared,
    extra: {
      ...shared,
      url,
      params: fieldsOf(config.params),
      data: fieldsOf(config.data),
      method: config.method,
      message: withoutQuotedSecrets(serverError?.message, error.config.url, url),
    },
  });
}
