import {createServer, type IncomingMessage, type Server, type ServerResponse} from 'node:http';

export interface ApiRequest {
  method: string;
  path: string;
  /** The path's parameters, such as `id` for the route "/users/:id". */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  /** The parsed JSON or form data, or the bytes of any other content. */
  // biome-ignore lint/suspicious/noExplicitAny: every service expects a body of a different type
  body: any;
}

export interface ApiResponse {
  status?: number;
  headers?: Record<string, string>;
  /** Strings and bytes are sent as they are, anything else as JSON. */
  body?: unknown;
}

export type Handler = (call: ApiRequest) => ApiResponse | Promise<ApiResponse>;

interface Route {
  method: string;
  segments: string[];
  handler: Handler;
}

/** An error that the server sends as a response, in the format that most services share. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    readonly code: string,
    message: string = code,
    /** Values for the placeholders in the app's text for this error code. */
    readonly parameters?: unknown[],
    /** The players who caused the error, for example by not meeting a tournament's requirements. */
    readonly data?: {nickname: string}[],
  ) {
    super(message);
  }
}

/** Keeps empty segments, so that a path with "//" matches no route, as on the real platform. */
const splitPath = (path: string): string[] => path.replace(/^\/|\/$/g, '').split('/');

/** The routes of all services. A route's path may contain ":name" parameters and end with "*". */
export class Router {
  private readonly routes: Route[] = [];
  /** Called before a request is routed. If it returns a response, no service is called. */
  intercept?: (call: ApiRequest) => ApiResponse | undefined | Promise<ApiResponse | undefined>;
  /** Called with every response. Its result is sent instead. */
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
    return {
      status: 404,
      body: {errors: [{code: 'not_found', message: `No route for ${call.path}`}]},
    };
  }
}

function matchRoute(
  routeSegments: string[],
  requestSegments: string[],
): Record<string, string> | false {
  const hasWildcard = routeSegments.at(-1) === '*';
  const hasMatchingLength = hasWildcard
    ? requestSegments.length >= routeSegments.length - 1
    : requestSegments.length === routeSegments.length;
  if (!hasMatchingLength) return false;
  const params: Record<string, string> = {};
  for (const [i, segment] of routeSegments.entries()) {
    if (segment === '*') return params;
    const requestSegment = requestSegments[i];
    if (segment.startsWith(':') && requestSegment)
      params[segment.slice(1)] = decodeURIComponent(requestSegment);
    else if (segment !== requestSegment) return false;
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

function toErrorResponse(error: unknown): ApiResponse {
  if (!(error instanceof HttpError)) {
    console.error(error);
    return {status: 500, body: {errors: [{code: 'internal', message: String(error)}]}};
  }
  const {status, code, message, parameters, data} = error;
  // The app recognizes an invalid token by this additional field.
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
  // Never close idle connections, because a request that a client sends at that moment would fail.
  server.keepAliveTimeout = 0;
  return server;
}
