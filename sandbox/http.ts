import {createServer, type IncomingMessage, type Server, type ServerResponse} from 'node:http';

export interface Call {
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

export interface Reply {
  status?: number;
  headers?: Record<string, string>;
  /** A record is sent as JSON, a text or bytes as they are. */
  body?: unknown;
}

export type Handler = (call: Call) => Reply | Promise<Reply>;

interface Route {
  method: string;
  segments: string[];
  handler: Handler;
}

/** Thrown by the rules of the world; answered in the form that the platform's services share. */
export class Refusal extends Error {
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
const split = (path: string): string[] => path.replace(/^\/|\/$/g, '').split('/');

/** The routes of all services. A path may hold ":name" segments, and "*" as its last one. */
export class Router {
  private readonly routes: Route[] = [];
  /** Sees every call first; what it returns is the answer. */
  intercept?: (call: Call) => Reply | undefined | Promise<Reply | undefined>;
  /** Has the last word on every answer. */
  reword?: (call: Call, reply: Reply) => Reply;

  on(method: string, path: string, handler: Handler): this {
    this.routes.push({method, segments: split(path), handler});
    return this;
  }

  get = (path: string, handler: Handler) => this.on('GET', path, handler);
  post = (path: string, handler: Handler) => this.on('POST', path, handler);
  put = (path: string, handler: Handler) => this.on('PUT', path, handler);
  patch = (path: string, handler: Handler) => this.on('PATCH', path, handler);
  delete = (path: string, handler: Handler) => this.on('DELETE', path, handler);

  async answer(call: Call): Promise<Reply> {
    const reply = await this.route(call).catch(refuse);
    return this.reword?.(call, reply) ?? reply;
  }

  private async route(call: Call): Promise<Reply> {
    const intercepted = await this.intercept?.(call);
    if (intercepted) return intercepted;
    const segments = split(call.path);
    for (const route of this.routes) {
      const params = route.method === call.method && match(route.segments, segments);
      if (params) return route.handler({...call, params});
    }
    return {status: 404, body: {errors: [{code: 'not_found', message: `No ${call.path} here`}]}};
  }
}

function match(route: string[], path: string[]): Record<string, string> | false {
  const isOpen = route.at(-1) === '*';
  if (isOpen ? path.length < route.length - 1 : path.length !== route.length) return false;
  const params: Record<string, string> = {};
  for (const [i, segment] of route.entries()) {
    if (segment === '*') return params;
    if (segment.startsWith(':') && path[i]) params[segment.slice(1)] = decodeURIComponent(path[i]);
    else if (segment !== path[i]) return false;
  }
  return params;
}

async function readBody(request: IncomingMessage): Promise<unknown> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk);
  const bytes = Buffer.concat(chunks);
  const type = request.headers['content-type'] ?? '';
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

function send(response: ServerResponse, {status = 200, headers, body}: Reply): void {
  const isPlain = typeof body === 'string' || body instanceof Uint8Array;
  const type = isPlain ? 'text/plain; charset=utf-8' : 'application/json';
  response.writeHead(status, {...CORS, 'Content-Type': type, ...headers});
  response.end(isPlain || body === undefined ? body : JSON.stringify(body));
}

/** The answer to a call that a service has refused, or failed at. */
function refuse(error: unknown): Reply {
  const {status, code, message} =
    error instanceof Refusal ? error : {status: 500, code: 'internal', message: String(error)};
  if (status === 500) console.error(error);
  const {parameters, data} = error instanceof Refusal ? error : ({} as Partial<Refusal>);
  // A call without a valid token is told so in one more place.
  const refusal = status === 401 && {error: code};
  return {status, body: {...refusal, errors: [{code, message, parameters, data}]}};
}

export function serve(router: Router): Server {
  const server = createServer(async (request, response) => {
    const url = new URL(`http://sandbox${request.url}`);
    const method = request.method ?? 'GET';
    if (method === 'OPTIONS') return send(response, {status: 204});
    try {
      const body = await readBody(request);
      const {headers} = request;
      const call = {method, path: url.pathname, params: {}, query: url.searchParams, headers, body};
      send(response, await router.answer(call));
    } catch (error) {
      send(response, refuse(error));
    }
  });
  // A call is lost if it takes an idle connection just as that is closed: clients close their own.
  server.keepAliveTimeout = 0;
  return server;
}
