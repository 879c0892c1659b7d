import {createMinimalPlatform} from './createMinimalPlatform';
import type {ApiRequest, ApiResponse, Router} from './http';
import type {RealtimeServer} from './realtime';
import type {Player} from './world/players';
import type {World} from './world/world';

interface RequestFault {
  method?: string;
  /** The beginning of the path. */
  path: string;
  status?: number;
  body?: unknown;
  /** Answers late, by so many ms. */
  delay?: number;
  /** How many calls it meets; 1 unless said otherwise. */
  times?: number;
}

/** A button of the control page. Tests and scripts press it by `POST /sandbox/<path>`. */
export interface Button {
  /** The heading that it stands under. */
  group: string;
  label: string;
  path: string;
  /** Acts for the player who is chosen on the page, and tells in a sentence what has happened. */
  press(player: Player): string;
}

/** What tests and demonstrations need to steer the sandbox. */
export class Control {
  /** Every call that was made, in order. */
  readonly requests: ApiRequest[] = [];
  /** What SDKs of a phone would have sent and what the tracker received, by kind. */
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

  /** Adds `POST /sandbox/<path>`. What `run` returns is the answer. */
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

  /** Makes the next calls to a path fail, or answer late. */
  addFault(fault: RequestFault): void {
    this.faults.push({...fault, remaining: fault.times ?? 1});
  }

  /** From now on nothing comes that the platform doesn't promise. The seed draws what it leaves open. */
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
