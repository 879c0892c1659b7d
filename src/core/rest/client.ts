import axios, {
  AxiosError,
  type AxiosInstance,
  type AxiosRequestConfig,
  type AxiosResponse,
} from 'axios';
import axiosRetry, {
  exponentialDelay,
  isIdempotentRequestError,
  isRetryableError,
} from 'axios-retry';
import {camelizeKeys} from '#/core/keys';
import {getSessionNumber} from '#/core/store/session';
import {clientTimeNow} from '#/core/time/clock';
import {ensureNotInFuture} from '#/core/time/comparisons';
import {getHttpStatus, isApiError, isInvalidTokenError, isNotFound} from './errors';
import {stripRequestDetails} from './secrets';

export const ConfigKey = {
  ConvertResponseKeys: 'convertResponseKeys',
  ErrorHandler: 'errorHandler',
} as const;

export const Sort = {Asc: 'ASC', Desc: 'DESC'} as const;

/**
 * Prefixes for a time in the parameter `offset`. For example, "[gt]" requests only later values.
 */
export const ChronologicalOffsetComparisonOperator = {
  Greater: '[gt]',
  GreaterOrEqual: '[gte]',
  Lesser: '[lt]',
  LesserOrEqual: '[lte]',
} as const;

export interface ClientConfig {
  convertResponseKeys: boolean;
  errorHandler?: (error: unknown) => void;
  /** Returns a promise while the token is being renewed. Requests wait for that promise. */
  waitForTokenRefresh?: () => Promise<unknown> | undefined;
  /** Called when a service has rejected the access token. Returns whether to resend the request. */
  replaceToken?: (refusedToken: string) => Promise<boolean>;
}

export interface CallOptions extends AxiosRequestConfig {
  /** Set this to false to send the request without the access token. */
  withAuth?: boolean;
  convertResponseKeys?: boolean;
  retries?: number;
}

type Transport = AxiosRequestConfig['adapter'];
// biome-ignore lint/suspicious/noExplicitAny: callers define the type of the body if they use it
type ResponsePromise<T = any> = Promise<AxiosResponse<T>>;

export interface Endpoint {
  get: <T>(path: string, options?: CallOptions) => ResponsePromise<T>;
  delete: <T>(path: string, options?: CallOptions) => ResponsePromise<T>;
  head: <T>(path: string, options?: CallOptions) => ResponsePromise<T>;
  post: <T>(path: string, body?: unknown, options?: CallOptions) => ResponsePromise<T>;
  put: <T>(path: string, body?: unknown, options?: CallOptions) => ResponsePromise<T>;
  patch: <T>(path: string, body?: unknown, options?: CallOptions) => ResponsePromise<T>;
}

const TIMEOUT_MS = 15_000;
const RETRIES = 3;
/** If a path has returned only server errors for this long, that counts as an outage. */
const OUTAGE_MS = 60_000;
/** When a path returned the first and the last of several server errors in a row. */
type ErrorPeriod = {firstErrorAt: number; lastErrorAt: number};

/**
 * For a PUT or DELETE that must not be repeated, because the second request would fail or have an
 * additional effect.
 */
export const NO_RETRIES = {retries: 0};

const isRetryable = (error: AxiosError) => !axios.isCancel(error) && isRetryableError(error);

/** For a POST that only reads data, so that it is retried like a GET. */
export const READ_ONLY_POST: CallOptions = {'axios-retry': {retryCondition: isRetryable}};

/**
 * For a read during an outage. Retries would multiply the load on the service, and the caller
 * repeats the request anyway. Network errors are still retried, because the cause may be the phone's
 * own connection.
 */
const RETRY_ONLY_NETWORK_ERRORS: CallOptions = {
  'axios-retry': {retryCondition: error => !error.response && isRetryable(error)},
};

/**
 * For an urgent confirmation that can safely be repeated, such as accepting a match. Retries for
 * about 13 seconds, in case the network is briefly lost.
 */
export const RETRY_OFTEN: CallOptions = {
  'axios-retry': {
    ...READ_ONLY_POST['axios-retry'],
    retries: 8,
    retryDelay: attempt => Math.min(attempt * 500, 2000),
  },
};

/**
 * Retries failed requests if that is safe. A POST or PATCH isn't retried by default, because the
 * server might have processed the request although its response was lost.
 */
function attachRetries(instance: AxiosInstance): void {
  axiosRetry(instance, {
    retries: RETRIES,
    retryCondition: error => !axios.isCancel(error) && isIdempotentRequestError(error),
    retryDelay: (attempt, error) => exponentialDelay(attempt, error, 250),
  });
  instance.interceptors.response.use(undefined, acceptRepeatedDelete);
}

/**
 * Treats a 404 as success if the DELETE was retried. An earlier attempt has probably deleted the
 * record, but its response was lost.
 */
function acceptRepeatedDelete(error: unknown): AxiosResponse {
  const {config, response} = error as AxiosError;
  const isRepeat = Boolean(config?.['axios-retry']?.retryCount);
  if (!response || !isRepeat || config?.method !== 'delete' || !isNotFound(error)) throw error;
  return {...response, status: 204, data: {}};
}

/**
 * Treats an HTML page as a network error, so that the request is retried. Firewalls and hotel
 * networks return such pages in place of the service's response, even with status 200.
 */
function rejectHtmlResponse(response: AxiosResponse): AxiosResponse {
  if (!isHtmlResponse(response)) return response;
  const {config, request} = response;
  throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config, request);
}

/**
 * Like `rejectHtmlResponse`, but for HTML pages with an error status. Server errors (5xx) stay
 * unchanged, because they come from the platform's gateway and must be reported.
 */
function rejectHtmlError(error: unknown): never {
  if (isApiError(error) && error.response && error.response.status < 500)
    rejectHtmlResponse(error.response);
  throw error;
}

const isHtmlResponse = ({data}: AxiosResponse): boolean =>
  typeof data === 'string' && /^\s*</.test(data);

/** Whether a URL parser would resolve this path to an address outside of the service. */
function hasPathTraversal(path: string): boolean {
  const [route = ''] = path.replace(/[\t\n\r]/g, '').split(/[?#]/);
  return route.split(/[\\/]/).some(segment => /^(\.|%2e){2}$/i.test(segment));
}

/** Sends requests to one REST host, and adds the access token and the common headers. */
export class RestClient {
  private baseUrl: string;
  private readonly retry: boolean;
  private accessToken: string | null = null;
  private referer: string | null = null;
  private adapter: Transport | null = null;
  private config: ClientConfig = {convertResponseKeys: false};

  constructor({baseUrl, retry = false}: {baseUrl?: string; retry?: boolean}) {
    if (!baseUrl) throw new Error(`Expected \`baseUrl\` to be defined, got ${typeof baseUrl}.`);
    this.baseUrl = baseUrl;
    this.retry = retry;
  }

  isConfigEnabled(name: 'convertResponseKeys', options: CallOptions): boolean {
    return options[name] ?? this.config[name];
  }

  configure(config: Partial<ClientConfig>): void {
    this.config = {...this.config, ...config};
  }

  setBaseUrl(baseUrl: string): void {
    this.baseUrl = baseUrl;
  }

  setAccessToken(token: string | null): void {
    this.accessToken = token;
  }

  clearAccessToken(): void {
    this.accessToken = null;
  }

  setReferer(referer: string): void {
    this.referer = referer;
  }

  setAdapter(adapter: Transport): void {
    this.adapter = adapter;
  }

  createEndpoint(servicePath: string, defaults: Omit<CallOptions, 'withAuth'> = {}): Endpoint {
    const {convertResponseKeys, retries, ...axiosDefaults} = defaults;
    const instance = axios.create({timeout: TIMEOUT_MS, ...axiosDefaults});
    instance.interceptors.response.use(rejectHtmlResponse, rejectHtmlError);
    if (this.retry) attachRetries(instance);
    /**
     * Paths for which a failed read request was already reported. Further failures aren't reported
     * until a request to the same path succeeds. The value is undefined if the service works but has
     * rejected the last request, for example with a 404.
     */
    const failingPaths = new Map<string, ErrorPeriod | undefined>();
    /**
     * The latest renewed token for which this service still returned a 401. The token can't be the
     * cause, so renew it only after a 401 that calls it invalid.
     */
    let validToken: string | null;

    /** Sends a request, and resends it with a new access token if the old one was rejected. */
    const sendWithToken = async (
      send: (retryConfig?: AxiosRequestConfig) => ResponsePromise,
      token: string | null,
      isRead: boolean,
    ) => {
      const session = getSessionNumber();
      // Some services return a 401 without saying that the token is the reason. Only resend reads
      // in that case. A write might have contained a wrong password, which must not be sent twice.
      const isTokenError = (error: unknown) =>
        isInvalidTokenError(error) ||
        (isRead && getHttpStatus(error) === 401 && token !== validToken);

      return send().catch(async error => {
        if (!token || !isTokenError(error)) throw error;
        const shouldResend = await this.config.replaceToken?.(token);
        // The service has rejected the request, so it had no effect and even a write can be resent.
        // After a sign-out, don't resend it, because it belongs to the previous user.
        if (!shouldResend || session !== getSessionNumber()) throw error;
        // Pass on the number of earlier attempts. If one of them has already deleted the record,
        // this DELETE gets a 404, and `acceptRepeatedDelete` must know that it was repeated.
        return send({'axios-retry': error.config?.['axios-retry']}).catch(resendError => {
          if (getHttpStatus(resendError) === 401) validToken = this.accessToken;
          throw resendError;
        });
      });
    };

    // Handle the response here and not in an interceptor. Interceptors run after each attempt of a
    // retried request, but this code only runs after the last attempt.
    const call = async (method: string, path: string, options: CallOptions = {}) => {
      if (hasPathTraversal(path)) throw new Error(`A path must stay within ${servicePath}`);
      const isRead = method === 'get' || options['axios-retry'] === READ_ONLY_POST['axios-retry'];
      const errorPeriod = isRead && failingPaths.get(path);
      const isOutage =
        errorPeriod && errorPeriod.lastErrorAt - errorPeriod.firstErrorAt >= OUTAGE_MS;
      const settings = {
        ...options,
        ...(isOutage && RETRY_ONLY_NETWORK_ERRORS),
        convertResponseKeys: options.convertResponseKeys ?? convertResponseKeys,
        retries: options.retries ?? retries,
      };
      const send = (retryConfig?: AxiosRequestConfig) =>
        instance.request({
          ...this.buildOptions(servicePath, settings),
          ...retryConfig,
          method,
          url: path,
        });
      const hasAuth = options.withAuth !== false;
      const tokenRefresh = hasAuth && this.accessToken && this.config.waitForTokenRefresh?.();
      if (tokenRefresh) await tokenRefresh;
      try {
        const response = await sendWithToken(send, hasAuth ? this.accessToken : null, isRead);
        failingPaths.delete(path);
        if (this.isConfigEnabled(ConfigKey.ConvertResponseKeys, settings)) {
          response.data = camelizeKeys(response.data);
        }
        return stripRequestDetails(response);
      } catch (error) {
        if (!isRead || !failingPaths.has(path)) this.config.errorHandler?.(error);
        if (isRead && isApiError(error) && error.response) {
          const now = clientTimeNow();
          const firstErrorAt = ensureNotInFuture(failingPaths.get(path)?.firstErrorAt ?? now);
          failingPaths.set(
            path,
            isRetryableError(error) ? {firstErrorAt, lastErrorAt: now} : undefined,
          );
        }
        throw stripRequestDetails(error);
      }
    };

    return {
      get: (path, options) => call('get', path, options),
      delete: (path, options) => call('delete', path, options),
      head: (path, options) => call('head', path, options),
      post: (path, body, options) => call('post', path, {...options, data: body}),
      put: (path, body, options) => call('put', path, {...options, data: body}),
      patch: (path, body, options) => call('patch', path, {...options, data: body}),
    };
  }

  private buildOptions(servicePath: string, options: CallOptions): AxiosRequestConfig {
    const {withAuth, retries, convertResponseKeys: _, ...rest} = options;
    return {
      ...rest,
      baseURL: this.baseUrl + servicePath,
      // Otherwise a path that looks like a full URL would send the access token to another host.
      allowAbsoluteUrls: false,
      headers: {
        ...rest.headers,
        ...(this.referer && {'zelvan-referer': this.referer}),
        ...(this.accessToken &&
          withAuth !== false && {Authorization: `Bearer ${this.accessToken}`}),
      },
      ...(this.adapter && {adapter: this.adapter}),
      ...(retries !== undefined && {'axios-retry': {retries}}),
    };
  }
}
