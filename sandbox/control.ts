import {createMinimalPlatform} from './createMinimalPlatform';
import type {ApiRequest, ApiResponse, Router} from './http';
import type {RealtimeServer} from './realtime';
import type {Player} from './world/players';
import type {World} from './world/world';

interface RequestFault {
  method?: string;
  /** The fault applies to requests whose path starts with this text. */
  path: string;
  status?: number;
  body?: unknown;
  /** Delays the response by this many milliseconds. */
  delay?: number;
  /** How many requests are affected. Defaults to 1. */
  times?: number;
}

/** A button on the sandbox's front page. Tests can press it with `POST /sandbox/<path>`. */
export interface Button {
  /** The heading of the card that contains this button. */
  group: string;
  label: string;
  path: string;
  /** Runs the action for the player selected on the page. Returns the message to show there. */
  press(player: Player): string;
}

/** Lets tests and the front page trigger events and failures, and inspect what the app has sent. */
export class Control {
  /** Every HTTP request that the sandbox has received, oldest first. */
  readonly requests: ApiRequest[] = [];
  /** What the app has sent to analytics, crash reporting and similar services, by kind. */
  readonly records = new Map<string, unknown[]>();
  readonly buttons: Button[] = [];
  private faults: (RequestFault & {remaining: number})[] = [];

  constructor(
    readonly world: World,
    readonly realtime: RealtimeServer,
    private readonly router: Router,
  ) {
    router.intercept = request => this.applyFault(request);
    router.post('/sandbox/records/:kind', ({params, body}) => {
      this.addRecords(params.kind as string, body);
      return {status: 204};
    });
    router.get('/sandbox/records/:kind', ({params}) => ({
      body: this.records.get(params.kind as string) ?? [],
    }));
    router.post('/sandbox/push', ({body}) => {
      world.emit(body.channel, body.event, body.message);
      return {status: 204};
    });
    router.post('/sandbox/realtime/drop', ({body}) => {
      realtime.dropConnections(body.downFor);
      return {status: 204};
    });
    router.post('/sandbox/tokens/expire', () => {
      world.logins.expireAccessTokens();
      return {status: 204};
    });
    router.post('/sandbox/tokens/revoke', ({body}) => {
      world.logins.revokeLogins(world.getPlayerByNickname(body.nickname).id);
      return {status: 204};
    });
    router.post('/sandbox/uploads/verdict', ({body}) => {
      world.files.uploadResult = {...world.files.uploadResult, ...body};
      return {status: 204};
    });
    router.post('/sandbox/short-links', ({body}) => {
      world.shortLinks.set(body.code, body.url);
      return {status: 204};
    });
    router.post('/sandbox/faults', ({body}) => {
      this.addFault(body);
      return {status: 204};
    });
  }

  /** Adds `POST /sandbox/<path>`. Its response is what `handler` returns. */
  addCommand(path: string, handler: (request: ApiRequest) => unknown): void {
    this.router.post(`/sandbox/${path}`, async request => {
      const body = await handler(request);
      return body === undefined ? {status: 204} : {body};
    });
  }

  addButton(button: Button): void {
    this.buttons.push(button);
    this.addCommand(button.path, ({body}) => {
      const {world} = this;
      if (body?.playerId) return {message: button.press(world.getPlayer(body.playerId))};
      const player = body?.nickname ? world.getPlayerByNickname(body.nickname) : world.demoPlayer;
      return {message: button.press(player)};
    });
  }

  addRecords(kind: string, ...entries: unknown[]): void {
    this.records.set(kind, [...(this.records.get(kind) ?? []), ...entries]);
  }

  /** Makes the next matching requests fail or respond late. */
  addFault(fault: RequestFault): void {
    this.faults.push({...fault, remaining: fault.times ?? 1});
  }

  /**
   * From now on, responses and events contain only what the platform guarantees. Where the platform
   * may use several formats, the seed decides which one is sent.
   */
  enableMinimalMode(seed: number): void {
    const {rewriteEvent, rewriteResponse} = createMinimalPlatform(seed, this.world);
    this.realtime.rewriteEvent = rewriteEvent;
    this.router.rewriteResponse = rewriteResponse;
    this.world.chats.isMinimal = true;
  }

  clearFaults(): void {
    this.faults = [];
  }

  private async applyFault(request: ApiRequest): Promise<ApiResponse | undefined> {
    this.requests.push(request);
    const fault = this.faults.find(
      ({method = request.method, path, remaining}) =>
        remaining > 0 && method === request.method && request.path.startsWith(path),
    );
    if (!fault) return undefined;
    fault.remaining -= 1;
    if (fault.delay) await new Promise(resolve => setTimeout(resolve, fault.delay));
    if (!fault.status) return undefined;
    return {status: fault.status, body: fault.body ?? {errors: [{code: 'sandbox_fault'}]}};
  }
}
