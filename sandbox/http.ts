import {createServer, type IncomingMessage, type Server, type ServerResponse} from 'node:http';

export interface ApiRequest {
  method: string;
  path: string;
  /** Values of the ":name" segments of the route. */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  /** Parsed from JSON or a form; raw bytes for anything else. */
  // biome-ignore lint/suspicious/noExplicitAny: each service knows what it is sent
  body: any;
}

export interface ApiResponse {
  status?: number;
  headers?: Record<string, string>;
  /** A record is sent as JSON, a text or bytes as they are. */
  body?: unknown;
}

export type Handler = (call: ApiRequest) => ApiResponse | Promise<ApiResponse>;

interface Route {
  method: string;
  segments: string[];
  handler: Handler;
}

/** Thrown by the rules of the world; answered in the form that the platform's services share. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string = code,
    /** What the app fills into its own text for the code. */
    readonly parameters?: unknown[],
    /** The players whom it is about. */
    readonly data?: {nickname: string}[],
  ) {
    super(message);
  }
}

/** A gateway knows no "//": the empty segment between the two matches no route. */
const splitPath = (path: string): string[] => path.replace(/^\/|\/$/g, '').split('/');

/** The routes of all services. A path may hold ":name" segments, and "*" as its last one. */
export class Router {
  private readonly routes: Route[] = [];
  /** Sees every call first; what it returns is the answer. */
  intercept?: (call: ApiRequest) => ApiResponse | undefined | Promise<ApiResponse | undefined>;
  /** Has the last word on every answer. */
  rewriteResponse?: (call: ApiRequest, reply: ApiResponse) => ApiResponse;

  addRoute(method: string, path: string, handler: Handler): this {
    this.routes.push({method, segments: splitPath(path), handler});
    return this;
  }

  get = (path: string, handler: Handler) => this.addRoute('GET', path, handler);
  post = (path: string, handler: Handler) => this.addRoute('POST', path, handler);
  put = (path: string, handler: Handler) => this.addRoute('PUT', path, handler);
  patch = (path: string, handler: Handler) => this.addRoute('PATCH', path, handler);
  delete = (path: string, handler: Handler) => this.addRoute('DELETE', path, handler);

  async handle(request: ApiRequest): Promise<ApiResponse> {
    const response = await this.route(request).catch(toErrorResponse);
    return this.rewriteResponse?.(request, response) ?? response;
  }

  private async route(call: ApiRequest): Promise<ApiResponse> {
    const intercepted = await this.intercept?.(call);
    if (intercepted) return intercepted;
    const segments = splitPath(call.path);
    for (const route of this.routes) {
      const params = route.method === call.method && matchRoute(route.segments, segments);
      if (params) return route.handler({...call, params});
    }
    return {status: 404, body: {errors: [{code: 'not_found', message: `No ${call.path} here`}]}};
  }
}

function matchRoute(
  routeSegments: string[],
  requestSegments: string[],
): Record<string, string> | false {
  const hasWildcard = routeSegments.at(-1) === '*';
  if (
    hasWildcard
      ? requestSegments.length < routeSegments.length - 1
      : requestSegments.length !== routeSegments.length
  )
    return false;
  const params: Record<string, string> = {};
  for (const [i, segment] of routeSegments.entries()) {
    if (segment === '*') return params;
    if (segment.startsWith(':') && requestSegments[i])
      params[segment.slice(1)] = decodeURIComponent(requestSegments[i]);
    else if (segment !== requestSegments[i]) return false;
  }
  return params;
}

async function readBody(incomingMessage: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of incomingMessage) chunks.push(chunk);
  const bytes = Buffer.concat(chunks);
  const type = incomingMessage.headers['content-type'] ?? '';
  if (type.includes('json')) return bytes.length ? JSON.parse(bytes.toString()) : undefined;
  if (type.includes('x-www-form-urlencoded')) {
    return Object.fromEntries(new URLSearchParams(bytes.toString()));
  }
  return bytes;
}

const CORS = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Headers': '*, Authorization',
  'Access-Control-Allow-Methods': '*',
};

function sendResponse(response: ServerResponse, {status = 200, headers, body}: ApiResponse): void {
  const isRaw = typeof body === 'string' || body instanceof Uint8Array;
  const type = isRaw ? 'text/plain; charset=utf-8' : 'application/json';
  response.writeHead(status, {...CORS, 'Content-Type': type, ...headers});
  response.end(isRaw || body === undefined ? body : JSON.stringify(body));
}

/** The answer to a call that a service has refused, or failed at. */
function toErrorResponse(error: unknown): ApiResponse {
  const {status, code, message} =
    error instanceof HttpError ? error : {status: 500, code: 'internal', message: String(error)};
  if (status === 500) console.error(error);
  const {parameters, data} = error instanceof HttpError ? error : ({} as Partial<HttpError>);
  // A call without a valid token is told so in one more place.
  const tokenError = status === 401 && {error: code};
  return {status, body: {...tokenError, errors: [{code, message, parameters, data}]}};
}

export function createHttpServer(router: Router): Server {
  const server = createServer(async (incomingMessage, response) => {
    const url = new URL(`http://sandbox${incomingMessage.url}`);
    const method = incomingMessage.method ?? 'GET';
    if (method === 'OPTIONS') return sendResponse(response, {status: 204});
    try {
      const body = await readBody(incomingMessage);
      const {headers} = incomingMessage;
      const request = {
        method,
        path: url.pathname,
        params: {},
        query: url.searchParams,
        headers,
        body,
      };
      sendResponse(response, await router.handle(request));
    } catch (error) {
      sendResponse(response, toErrorResponse(error));
    }
  });
  // A call is lost if it takes an idle connection just as that is closed: clients close their own.
  server.keepAliveTimeout = 0;
  return server;
}
