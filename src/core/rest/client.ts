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
import {getHttpStatus, isApiError, isInvalidTokenError, isNotFound} from './errors';
import {stripRequestDetails} from './secrets';

export const ConfigKey = {
  ConvertResponseKeys: 'convertResponseKeys',
  ErrorHandler: 'errorHandler',
} as const;

export const Sort = {Asc: 'ASC', Desc: 'DESC'} as const;

/** Appended to the name of a time parameter to ask for values after or before it. */
export const ChronologicalOffsetComparisonOperator = {
  Greater: '[gt]',
  GreaterOrEqual: '[gte]',
  Lesser: '[lt]',
  LesserOrEqual: '[lte]',
} as const;

export interface ClientConfig {
  convertResponseKeys: boolean;
  errorHandler?: (error: unknown) => void;
  /** What a call with a token waits for, while that token is being renewed. */
  waitForTokenRefresh?: () => Promise<unknown> | undefined;
  /** Told of a token that a service has refused; resolves with whether to send the call again. */
  replaceToken?: (refusedToken: string) => Promise<boolean>;
}

export interface CallOptions extends AxiosRequestConfig {
  /** False sends the call without the client's bearer token. */
  withAuth?: boolean;
  convertResponseKeys?: boolean;
  retries?: number;
}

type Transport = AxiosRequestConfig['adapter'];
// biome-ignore lint/suspicious/noExplicitAny: the caller names the body's type where it matters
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

/** For a PUT or DELETE that works once only: a repeat would be refused, or do it a second time. */
export const NO_RETRIES = {retries: 0};

/** For a POST that only reads: it is repeated like a GET. */
export const READ_ONLY_POST: CallOptions = {
  'axios-retry': {retryCondition: error => !axios.isCancel(error) && isRetryableError(error)},
};

/**
 * For a player's yes that may be said twice, and whose time is short: it outlives some seconds without
 * a network.
 */
export const RETRY_OFTEN: CallOptions = {
  'axios-retry': {
    ...READ_ONLY_POST['axios-retry'],
    retries: 8,
    retryDelay: attempt => Math.min(attempt * 500, 2000),
  },
};

/**
 * Sends a failed call again when that can do no harm. A POST or PATCH may have reached the server
 * though its answer was lost, so those are never repeated, but for `READ_ONLY_POST` and `RETRY_OFTEN`.
 */
function attachRetries(instance: AxiosInstance): void {
  axiosRetry(instance, {
    retries: RETRIES,
    retryCondition: error => !axios.isCancel(error) && isIdempotentRequestError(error),
    retryDelay: (attempt, error) => exponentialDelay(attempt, error, 250),
  });
  instance.interceptors.response.use(undefined, acceptRepeatedDelete);
}

/** The repeat of a DELETE finds nothing: an attempt before it has worked, and its answer was lost. */
function acceptRepeatedDelete(error: unknown): AxiosResponse {
  const {config, response} = error as AxiosError;
  const isRepeat = Boolean(config?.['axios-retry']?.retryCount);
  if (!response || !isRepeat || config?.method !== 'delete' || !isNotFound(error)) throw error;
  return {...response, status: 204, data: {}};
}

/**
 * A firewall or a hotel's network answers in the service's place with a page. Whatever its status
 * says, the call has not arrived: it fails as one without an answer does, and is tried again.
 */
function rejectHtmlResponse(response: AxiosResponse): AxiosResponse {
  if (!isHtmlResponse(response)) return response;
  const {config, request} = response;
  throw new AxiosError('Network Error', AxiosError.ERR_NETWORK, config, request);
}

/** A page that tells of a server's fault is the gateway's own, and worth its report. */
function rejectHtmlError(error: unknown): never {
  if (isApiError(error) && error.response && error.response.status < 500)
    rejectHtmlResponse(error.response);
  throw error;
}

const isHtmlResponse = ({data}: AxiosResponse): boolean =>
  typeof data === 'string' && /^\s*</.test(data);

/** Whether a URL parser would resolve this path to one outside its service. */
function hasPathTraversal(path: string): boolean {
  const [route = ''] = path.replace(/[\t\n\r]/g, '').split(/[?#]/);
  return route.split(/[\\/]/).some(segment => /^(\.|%2e){2}$/i.test(segment));
}

/** The client of one REST host: its address, its headers, its bearer token. */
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
    /** The paths whose last reading has failed: a streak of failures is told of once. */
    const failingPaths = new Set<string>();
    /** With this one, too, a call was refused that had been with another: the token is not why. */
    let validToken: string | null;

    // A retried call passes an instance's interceptors once for each attempt, so the answer is
    // handled here, where only the last attempt arrives.
    const call = async (method: string, path: string, options: CallOptions = {}) => {
      if (hasPathTraversal(path)) throw new Error(`A path must stay within ${servicePath}`);
      const settings = {
        ...options,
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
      const tokenRefresh =
        this.accessToken && options.withAuth !== false && this.config.waitForTokenRefresh?.();
      if (tokenRefresh) await tokenRefresh;
      const token = options.withAuth !== false && this.accessToken;
      const session = getSessionNumber();
      const isRead = method === 'get' || settings['axios-retry'] === READ_ONLY_POST['axios-retry'];
      // Not every service names the token. To repeat a write would send a wrong password twice.
      const isTokenError = (error: unknown) =>
        isInvalidTokenError(error) ||
        (isRead && getHttpStatus(error) === 401 && token !== validToken);
      try {
        // A refused call has done nothing, so any may be repeated, but only for the same user.
        const response = await send().catch(async error => {
          const shouldResend =
            token && isTokenError(error) && (await this.config.replaceToken?.(token));
          if (!shouldResend || session !== getSessionNumber()) throw error;
          // One before it may have worked all the same: the attempts are counted on.
          return send({'axios-retry': error.config?.['axios-retry']}).catch(resendError => {
            if (getHttpStatus(resendError) === 401) validToken = this.accessToken;
            throw resendError;
          });
        });
        failingPaths.delete(path);
        if (this.isConfigEnabled(ConfigKey.ConvertResponseKeys, settings)) {
          response.data = camelizeKeys(response.data);
        }
        return stripRequestDetails(response);
      } catch (error) {
        if (!isRead || !failingPaths.has(path)) this.config.errorHandler?.(error);
        if (isRead && isApiError(error) && error.response) failingPaths.add(path);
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
      // A path that looks like an address of its own must not take the token elsewhere.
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
