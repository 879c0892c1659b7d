import {reportCrash} from '#/core/log/crashReports';
import {firstServerError, isApiError} from './errors';
import {redact} from './redact';

const ID = /[0-9a-f]{8}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{4}-[0-9a-f]{12}/g;
const SERVICES_WITH_SECRETS = '/auth/v1';

function parseBody(data: unknown): unknown {
  if (typeof data !== 'string') return undefined;
  try {
    return redact(JSON.parse(data));
  } catch {
    // Form-encoded and other bodies are left out: nothing in them can be told apart.
    return undefined;
  }
}

/**
 * Reports a failed call of the platform's services. The ids in its path become placeholders, so
 * that reports of one endpoint stand together.
 */
export function handleZelvanApiErrors(error: unknown): void {
  if (!isApiError(error) || !error.response || !error.config?.url) return;
  const {config, response} = error;
  const isSecret = Boolean(config.baseURL?.includes(SERVICES_WITH_SECRETS));
  // Reset codes stand in the third segment of a path of the authentication service.
  const url = isSecret ? (config.url ?? '').split('/').slice(0, 3).join('/') : (config.url ?? '');

  const ids = url.match(ID) ?? [];
  let number = 0;
  const placeholders = Object.fromEntries(ids.map((id, i) => [`idPlaceholder${i + 1}`, id]));
  const normalizedUrl = url.replace(ID, () => `idPlaceholder${++number}`);
  const endpoint = url
    .replace(new RegExp(`/${ID.source}`, 'g'), '')
    .split('/')
    .pop();
  const service = url.split('/')[1];
  const {status, data: body} = response;
  const serverError = typeof body === 'string' ? {message: body} : firstServerError(body);

  const shared = {
    ...placeholders,
    ...(endpoint && {endpoint}),
    normalizedUrl,
    service,
    status,
    ...(serverError?.code && {errorCode: serverError.code}),
  };
  reportCrash(new Error('Zelvan API Request failed'), {
    tags: shared,
    extra: {
      ...shared,
      url,
      params: redact(config.params),
      data: isSecret ? undefined : parseBody(config.data),
      method: config.method,
      message: serverError?.message,
    },
  });
}
