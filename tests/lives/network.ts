import {EventEmitter} from 'node:events';
import {type ApiRequest, type ApiResponse, createHttpServer, Router} from '#sandbox/http';
import {createPlatform} from '#sandbox/sandbox';
import {type AppProcess, clock} from './clock';
import type {DeviceRequest, DeviceResponse} from './device';
import {SeededRandom} from './SeededRandom';

const TOKEN_PATH = '/auth/v1/oauth/token';

/** Error responses that can replace a service's own response. */
const ERROR_RESPONSES: Record<string, {status: number; body: string}> = {
  'expired token': {
    status: 401,
    body: '{"error":"invalid_token","errors":[{"code":"invalid_token"}]}',
  },
  'status 401': {status: 401, body: '{"errors":[{"code":"fault"}]}'},
  'status 403': {status: 403, body: '{"errors":[{"code":"fault"}]}'},
  'status 404': {status: 404, body: '{"errors":[{"code":"fault"}]}'},
  'status 429': {status: 429, body: '{"errors":[{"code":"fault"}]}'},
  'status 500': {status: 500, body: '{"errors":[{"code":"fault"}]}'},
  'status 503': {status: 503, body: '{"errors":[{"code":"fault"}]}'},
  'status 503 from a gateway': {status: 503, body: '<html></html>'},
  'status 403 from a gateway': {status: 403, body: '<html></html>'},
  'Wi-Fi login page': {status: 200, body: '<html></html>'},
};

export type NetworkFault =
  | keyof typeof ERROR_RESPONSES
  | 'delayed request'
  | 'delayed response'
  | 'no connection'
  | 'no response'
  | 'lost response'
  | 'null fields';

export const FAULTS: NetworkFault[] = [
  ...Object.keys(ERROR_RESPONSES).filter(name => name !== 'status 404'),
  ...['delayed request', 'delayed request', 'delayed response', 'delayed response'],
  ...['no connection', 'no response', 'lost response'],
];
/**
 * Faults for requests that exchange a refresh token. Each refresh token works only once, so a lost
 * response would rightly sign the player out. With these faults, the response always arrives.
 */
const TOKEN_FAULTS: NetworkFault[] = [
  ...[
    'delayed request',
    'delayed response',
    'no connection',
    'status 403',
    'status 404',
    'status 429',
    'status 500',
    'status 503',
  ],
  ...['status 503 from a gateway', 'status 403 from a gateway', 'Wi-Fi login page'],
];

interface NetworkConditions {
  /** The share of requests and connections with a fault, from 0 to 1. */
  rate: number;
  faults: NetworkFault[];
}

export const NO_FAULTS: NetworkConditions = {rate: 0, faults: []};

/** A WebSocket connection that the simulation can cut. */
export interface SocketConnection {
  disconnect(isHalfOpen?: boolean): void;
}

/** What the network needs to know about a running app. */
export interface NetworkClient extends AppProcess {
  name: string;
  isOnline: boolean;
  connections: Set<SocketConnection>;
  /** Called when the service has rejected the app's refresh token. */
  onRejected(): void;
}

const getRequestName = ({method, url}: DeviceRequest) =>
  `${method} ${url.pathname.replace(/[0-9a-f]{8}-[0-9a-f-]{27,}/g, '*')}`;

/** Connects phones with the platform's services, and simulates faults on the way. */
export class SimulatedNetwork {
  conditions = NO_FAULTS;
  /**
   * A service that responds to every request with this fault, regardless of `conditions`. The path
   * "/" stands for all services except the login.
   */
  failingService?: {path: string; fault: NetworkFault};
  /** Whether the network rejects all new WebSocket connections. */
  areSocketsBlocked = false;
  /** Whether responses had empty fields. In this case, phones may rightly store incomplete data. */
  hasSentNulls = false;
  /** Whether the log includes the content of WebSocket frames. */
  logsFrames = false;
  readonly requests: {at: number; from: string; name: string}[] = [];
  private readonly router = new Router();
  readonly platform = createPlatform('http://platform', this.router, createHttpServer(this.router));
  private readonly random: SeededRandom;
  private readonly countsByName = new Map<string, number>();

  constructor(
    private readonly seed: number,
    private readonly addToLog: (who: string, what: string) => void,
  ) {
    this.random = new SeededRandom(seed);
  }

  getLatency = (isDelayed = false) =>
    10 + this.random.number(60) + (isDelayed ? this.random.number(14_000) : 0);

  /**
   * Picks a fault by the name of the request and how often this name has occurred. An additional
   * request with another name therefore doesn't change the faults of the remaining requests.
   */
  private pickFault(name: string, faults = this.conditions.faults): NetworkFault | undefined {
    const count = (this.countsByName.get(name) ?? 0) + 1;
    this.countsByName.set(name, count);
    const text = `${this.seed} ${count} ${name}`;
    const random = new SeededRandom(
      [...text].reduce((sum, character) => Math.imul(sum, 31) + character.charCodeAt(0), 7),
    );
    return random.boolean(this.conditions.rate) ? random.pick(faults) : undefined;
  }

  private pickRequestFault(name: string, path: string): NetworkFault | undefined {
    const {failingService} = this;
    if (path === TOKEN_PATH) return this.pickFault(name, TOKEN_FAULTS);
    if (failingService && path.startsWith(failingService.path)) return failingService.fault;
    return this.pickFault(name);
  }

  private logConnection({name, isOnline}: NetworkClient, action: string, fault?: NetworkFault) {
    const problem = isOnline ? fault : 'offline';
    this.addToLog(name, problem ? `${action}: ${problem}` : action);
  }

  sendRequest(client: NetworkClient, request: DeviceRequest): Promise<DeviceResponse> {
    const name = getRequestName(request);
    const path = request.url.pathname;
    const fault = this.pickRequestFault(name, path);
    this.requests.push({at: clock.now(), from: client.name, name});
    this.logConnection(client, name, fault);

    return new Promise(resolve => {
      const respond = (response: DeviceResponse, ms = this.getLatency()) => {
        const hasArrived = () => client.isOnline || path === TOKEN_PATH;
        clock.setTimer(ms, () => resolve(hasArrived() ? response : 'ERR_NETWORK'), client, true);
      };
      if (request.timeout) clock.setTimer(request.timeout, () => resolve('ECONNABORTED'), client);
      if (!client.isOnline || fault === 'no connection') respond('ERR_NETWORK');
      else if (fault && ERROR_RESPONSES[fault]) respond(ERROR_RESPONSES[fault]);
      else if (fault !== 'no response') {
        clock.setTimer(this.getLatency(fault === 'delayed request'), async () => {
          const response = await this.getServiceResponse(client, request, fault);
          respond(response, this.getLatency(fault === 'delayed response'));
        });
      }
    });
  }

  private async getServiceResponse(
    client: NetworkClient,
    request: DeviceRequest,
    fault?: NetworkFault,
  ): Promise<DeviceResponse> {
    const {status = 200, body} = await this.handleRequest(request);
    if (request.url.pathname === TOKEN_PATH && status >= 400) {
      this.addToLog(client.name, 'the service rejects the login');
      client.onRejected();
    }
    if (fault === 'lost response') return 'ERR_NETWORK';
    const sentBody = fault === 'null fields' && status < 400 ? this.replaceWithNulls(body) : body;
    const text = typeof sentBody === 'string' ? sentBody : (JSON.stringify(sentBody) ?? '');
    return {status, body: text};
  }

  private async handleRequest({
    method,
    url,
    headers,
    body: sentBody,
  }: DeviceRequest): Promise<ApiResponse> {
    const isForm = headers['content-type']?.includes('urlencoded');
    const text = typeof sentBody === 'string' && sentBody ? sentBody : undefined;
    const body = isForm ? Object.fromEntries(new URLSearchParams(text)) : text && JSON.parse(text);
    const apiRequest: ApiRequest = {
      method,
      path: url.pathname,
      query: url.searchParams,
      params: {},
      headers,
      body,
    };
    return this.router.handle(apiRequest);
  }

  /** Replaces some fields of a response with null, except for ids and other required fields. */
  private replaceWithNulls(value: unknown, depth = 0): unknown {
    this.hasSentNulls = true;
    if (Array.isArray(value)) return value.map(item => this.replaceWithNulls(item, depth + 1));
    if (typeof value !== 'object' || value === null) return value;
    const fields = Object.entries(value).map(([key, item]) => {
      const isRequired = depth === 0 || /^(id|guid|.*_id|code|minimumVersion|payload)$/.test(key);
      return [
        key,
        isRequired || !this.random.boolean(0.1) ? this.replaceWithNulls(item, depth + 1) : null,
      ];
    });
    return Object.fromEntries(fields);
  }

  /** Connects a phone's WebSocket with the realtime service or the chat server. */
  connect(
    client: NetworkClient,
    url: string,
    socket: WebSocketEvents,
  ): SocketConnection & SocketCommands {
    const kind = url.endsWith('/v1/ws') ? 'realtime' : 'chat';
    const fault = this.areSocketsBlocked
      ? 'no connection'
      : this.pickFault(kind, ['no connection', 'no response']);
    this.logConnection(client, `connects to ${kind}`, fault);
    let isDisconnected = fault !== undefined || !client.isOnline;
    const lastDeliveryTimes = {up: 0, down: 0};
    /** Returns a random delay that is long enough to deliver frames in their order. */
    const getDeliveryDelay = (direction: 'up' | 'down') => {
      const time = Math.max(lastDeliveryTimes[direction], clock.now() + this.getLatency());
      lastDeliveryTimes[direction] = time;
      return time - clock.now();
    };
    const deliverToServer = (callback: () => void) =>
      clock.setTimer(getDeliveryDelay('up'), () => isDisconnected || callback());
    const deliverToPhone = (callback: () => void) =>
      clock.setTimer(getDeliveryDelay('down'), () => isDisconnected || callback(), client, true);
    const logFrame = (frame: string) => {
      if (this.logsFrames) this.addToLog(client.name, frame);
    };

    const serverSocket = Object.assign(new EventEmitter(), {
      send: (data: string) => {
        logFrame(`< ${data}`);
        deliverToPhone(() => socket.onmessage?.({data}));
      },
      close: () => deliverToPhone(() => socket.onclose?.()),
      terminate: () => serverSocket.close(),
    });
    const connection = {
      send: (frame: string) => {
        logFrame(`> ${frame}`);
        deliverToServer(() => serverSocket.emit('message', frame));
      },
      close: () => {
        client.connections.delete(connection);
        deliverToServer(() => serverSocket.emit('close'));
      },
      /**
       * Cuts the connection. If `isHalfOpen` is set, the phone doesn't notice, and the server
       * notices only after a minute.
       */
      disconnect: (isHalfOpen = false) => {
        isDisconnected = true;
        clock.setTimer(isHalfOpen ? 60_000 : 20, () => serverSocket.emit('close'));
        if (!isHalfOpen) clock.setTimer(20, () => socket.onclose?.(), client, true);
      },
    };
    if (isDisconnected && fault !== 'no response')
      clock.setTimer(50, () => socket.onclose?.(), client, true);
    client.connections.add(connection);
    const {realtime} = this.platform.control;
    deliverToServer(() => {
      if (kind === 'realtime') realtime.acceptClient(serverSocket as never);
      else this.platform.chat.acceptClient(serverSocket as never);
      deliverToPhone(() => socket.onopen?.());
    });
    return connection;
  }
}

export interface WebSocketEvents {
  onopen?: () => void;
  onmessage?: (event: {data: string}) => void;
  onclose?: () => void;
}

interface SocketCommands {
  send(frame: string): void;
  close(): void;
}
