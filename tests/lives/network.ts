import {EventEmitter} from 'node:events';
import {type Call, type Reply, Router, serve} from '#sandbox/http';
import {buildPlatform} from '#sandbox/sandbox';
import {Chance} from './chance';
import {clock, type Process} from './clock';
import type {Answer, Request} from './device';

const TOKENS = '/auth/v1/oauth/token';

/** What an answer may be instead of the service's own. */
const REFUSALS: Record<string, {status: number; body: string}> = {
  'a dead token': {
    status: 401,
    body: '{"error":"invalid_token","errors":[{"code":"invalid_token"}]}',
  },
  'a 401': {status: 401, body: '{"errors":[{"code":"fault"}]}'},
  'a 403': {status: 403, body: '{"errors":[{"code":"fault"}]}'},
  'a 404': {status: 404, body: '{"errors":[{"code":"fault"}]}'},
  'a 429': {status: 429, body: '{"errors":[{"code":"fault"}]}'},
  'a 500': {status: 500, body: '{"errors":[{"code":"fault"}]}'},
  'a 503': {status: 503, body: '{"errors":[{"code":"fault"}]}'},
  "a gateway's 503": {status: 503, body: '<html></html>'},
  "a gateway's 403": {status: 403, body: '<html></html>'},
  "a hotel's page": {status: 200, body: '<html></html>'},
};

export type Fault =
  | keyof typeof REFUSALS
  | 'a late call'
  | 'a late answer'
  | 'no connection'
  | 'no answer'
  | 'a lost answer'
  | 'nulls';

export const FAULTS: Fault[] = [
  ...Object.keys(REFUSALS).filter(name => name !== 'a 404'),
  ...['a late call', 'a late call', 'a late answer', 'a late answer'],
  ...['no connection', 'no answer', 'a lost answer'],
];
/** A login that is spent, with its answer lost, is lost by right: these leave it whole. */
const TOKEN_FAULTS: Fault[] = [
  ...['a late call', 'a late answer', 'no connection', 'a 403', 'a 404', 'a 429', 'a 500', 'a 503'],
  ...["a gateway's 503", "a gateway's 403", "a hotel's page"],
];

interface Weather {
  /** How many of the calls it meets. */
  rate: number;
  faults: Fault[];
}

export const CALM: Weather = {rate: 0, faults: []};

/** The side of a socket that a phone and its network need to know. */
export interface Line {
  cut(isHalfOpen?: boolean): void;
}

/** What a phone tells of itself to the network. */
export interface Caller extends Process {
  name: string;
  isOnline: boolean;
  lines: Set<Line>;
  /** The service has refused the login itself. */
  onRejected(): void;
}

const nameOf = ({method, url}: Request) =>
  `${method} ${url.pathname.replace(/[0-9a-f]{8}-[0-9a-f-]{27,}/g, '*')}`;

/** The platform, and all that may happen on the way to it. */
export class Network {
  weather = CALM;
  /** A service that refuses whatever the weather, and how. */
  stubborn?: {path: string; fault: Fault};
  /** Some answers had empty fields, and phones hold what they were told. */
  hasSentNulls = false;
  /** For a story of what is said on sockets too. */
  tellsFrames = false;
  readonly calls: {at: number; from: string; name: string}[] = [];
  private readonly router = new Router();
  readonly platform = buildPlatform('http://platform', this.router, serve(this.router));
  private readonly lags: Chance;
  private readonly counts = new Map<string, number>();

  constructor(
    private readonly seed: number,
    private readonly tell: (who: string, what: string) => void,
  ) {
    this.lags = new Chance(seed);
  }

  lag = () => 10 + this.lags.number(60);

  /** Depends on the name alone: one call more or less changes nothing for the others. */
  private meets(name: string, faults = this.weather.faults): Fault | undefined {
    const count = (this.counts.get(name) ?? 0) + 1;
    this.counts.set(name, count);
    const text = `${this.seed} ${count} ${name}`;
    const dice = new Chance(
      [...text].reduce((sum, sign) => Math.imul(sum, 31) + sign.charCodeAt(0), 7),
    );
    return dice.happens(this.weather.rate) ? dice.pick(faults) : undefined;
  }

  ask(caller: Caller, request: Request): Promise<Answer> {
    const name = nameOf(request);
    const isToken = request.url.pathname === TOKENS;
    const {stubborn} = this;
    const fault =
      stubborn && request.url.pathname.startsWith(stubborn.path)
        ? stubborn.fault
        : this.meets(name, isToken ? TOKEN_FAULTS : undefined);
    this.calls.push({at: clock.now(), from: caller.name, name});
    this.tell(caller.name, `${name}${caller.isOnline ? (fault ? `: ${fault}` : '') : ': offline'}`);

    return new Promise(resolve => {
      const arrive = (answer: Answer, ms = this.lag()) =>
        clock.after(
          ms,
          () => resolve(!caller.isOnline && !isToken ? 'ERR_NETWORK' : answer),
          caller,
          true,
        );
      if (request.timeout) clock.after(request.timeout, () => resolve('ECONNABORTED'), caller);
      if (!caller.isOnline || fault === 'no connection') arrive('ERR_NETWORK');
      else if (fault && REFUSALS[fault]) arrive(REFUSALS[fault]);
      else if (fault !== 'no answer') {
        const isLate = (kind: Fault) => (fault === kind ? this.lags.number(14_000) : 0);
        clock.after(this.lag() + isLate('a late call'), async () => {
          const {status = 200, body} = await this.answer(request);
          if (isToken && status >= 400) {
            this.tell(caller.name, 'the login is rejected');
            caller.onRejected();
          }
          const sent = fault === 'nulls' && status < 400 ? this.withNulls(body) : body;
          const text = typeof sent === 'string' ? sent : (JSON.stringify(sent) ?? '');
          const answer: Answer = fault === 'a lost answer' ? 'ERR_NETWORK' : {status, body: text};
          arrive(answer, this.lag() + isLate('a late answer'));
        });
      }
    });
  }

  private async answer({method, url, headers, body: sent}: Request): Promise<Reply> {
    const isForm = headers['content-type']?.includes('urlencoded');
    const text = typeof sent === 'string' && sent ? sent : undefined;
    const body = isForm ? Object.fromEntries(new URLSearchParams(text)) : text && JSON.parse(text);
    const call: Call = {
      method,
      path: url.pathname,
      query: url.searchParams,
      params: {},
      headers,
      body,
    };
    return this.router.answer(call);
  }

  /** A record with some of its fields empty, but for those that say what it is. */
  private withNulls(value: unknown, depth = 0): unknown {
    this.hasSentNulls = true;
    if (Array.isArray(value)) return value.map(item => this.withNulls(item, depth + 1));
    if (typeof value !== 'object' || value === null) return value;
    const fields = Object.entries(value).map(([key, item]) => {
      const isKept = depth === 0 || /^(id|guid|.*_id|code|minimumVersion|payload)$/.test(key);
      return [key, isKept || !this.lags.happens(0.1) ? this.withNulls(item, depth + 1) : null];
    });
    return Object.fromEntries(fields);
  }

  /** Connects a socket of a phone with the realtime or the chat service. */
  connect(caller: Caller, url: string, socket: WebSocketEvents): Line & SocketCommands {
    const kind = url.endsWith('/v1/ws') ? 'realtime' : 'chat';
    const fault = this.meets(kind, ['no connection', 'no answer']);
    this.tell(
      caller.name,
      `connects to ${kind}${caller.isOnline ? (fault ? `: ${fault}` : '') : ': offline'}`,
    );
    const due = {up: 0, down: 0};
    let isCut = fault !== undefined || !caller.isOnline;
    /** Frames keep their order. */
    const carry = (way: 'up' | 'down', act: () => void, frame?: string) => {
      if (frame && this.tellsFrames) this.tell(caller.name, `${way === 'up' ? '>' : '<'} ${frame}`);
      due[way] = Math.max(due[way], clock.now() + this.lag());
      const isDown = way === 'down';
      clock.after(
        due[way] - clock.now(),
        () => isCut || act(),
        isDown ? caller : undefined,
        isDown,
      );
    };
    const far = Object.assign(new EventEmitter(), {
      send: (data: string) => carry('down', () => socket.onmessage?.({data}), data),
      close: () => carry('down', () => socket.onclose?.()),
      terminate: () => far.close(),
    });
    const line = {
      send: (frame: string) => carry('up', () => far.emit('message', frame), frame),
      close: () => {
        caller.lines.delete(line);
        carry('up', () => far.emit('close'));
      },
      /** The phone may not notice, nor the server for a minute. */
      cut: (isHalfOpen = false) => {
        isCut = true;
        clock.after(isHalfOpen ? 60_000 : 20, () => far.emit('close'));
        if (!isHalfOpen) clock.after(20, () => socket.onclose?.(), caller, true);
      },
    };
    if (isCut && fault !== 'no answer') clock.after(50, () => socket.onclose?.(), caller, true);
    caller.lines.add(line);
    const {realtime} = this.platform.control;
    carry('up', () => {
      if (kind === 'realtime') realtime.accept(far as never);
      else this.platform.chat.accept(far as never);
      carry('down', () => socket.onopen?.());
    });
    return line;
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
