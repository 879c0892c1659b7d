import {makeBare} from './bare';
import type {Call, Reply, Router} from './http';
import type {Realtime} from './realtime';
import type {Player} from './world/players';
import type {World} from './world/world';

interface Fault {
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
  readonly calls: Call[] = [];
  /** What SDKs of a phone would have sent and what the tracker received, by kind. */
  readonly records = new Map<string, unknown[]>();
  readonly buttons: Button[] = [];
  private faults: (Fault & {left: number})[] = [];

  constructor(
    readonly world: World,
    readonly realtime: Realtime,
    private readonly router: Router,
  ) {
    router.intercept = call => this.meet(call);
    router.post('/sandbox/records/:kind', ({params, body}) => {
      this.record(params.kind as string, body);
      return {status: 204};
    });
    router.get('/sandbox/records/:kind', ({params}) => ({
      body: this.records.get(params.kind as string) ?? [],
    }));
    router.post('/sandbox/push', ({body}) => {
      world.push(body.channel, body.event, body.message);
      return {status: 204};
    });
    router.post('/sandbox/realtime/drop', ({body}) => {
      realtime.drop(body.downFor);
      return {status: 204};
    });
    router.post('/sandbox/tokens/expire', () => {
      world.logins.expire();
      return {status: 204};
    });
    router.post('/sandbox/tokens/revoke', ({body}) => {
      world.logins.revoke(world.playerNamed(body.nickname).id);
      return {status: 204};
    });
    router.post('/sandbox/uploads/verdict', ({body}) => {
      world.files.verdict = {...world.files.verdict, ...body};
      return {status: 204};
    });
    router.post('/sandbox/short-links', ({body}) => {
      world.shortLinks.set(body.code, body.url);
      return {status: 204};
    });
    router.post('/sandbox/faults', ({body}) => {
      this.fail(body);
      return {status: 204};
    });
  }

  /** Adds `POST /sandbox/<path>`. What `run` returns is the answer. */
  command(path: string, run: (call: Call) => unknown): void {
    this.router.post(`/sandbox/${path}`, async call => {
      const body = await run(call);
      return body === undefined ? {status: 204} : {body};
    });
  }

  button(button: Button): void {
    this.buttons.push(button);
    this.command(button.path, ({body}) => {
      const {world} = this;
      if (body?.playerId) return {message: button.press(world.player(body.playerId))};
      const player = body?.nickname ? world.playerNamed(body.nickname) : world.demoPlayer;
      return {message: button.press(player)};
    });
  }

  record(kind: string, ...entries: unknown[]): void {
    this.records.set(kind, [...(this.records.get(kind) ?? []), ...entries]);
  }

  /** Makes the next calls to a path fail, or answer late. */
  fail(fault: Fault): void {
    this.faults.push({...fault, left: fault.times ?? 1});
  }

  /** From now on nothing comes that the platform doesn't promise. The seed draws what it leaves open. */
  bare(seed: number): void {
    const {push, answer} = makeBare(seed, this.world);
    this.realtime.reword = push;
    this.router.reword = answer;
    this.world.chats.isBare = true;
  }

  heal(): void {
    this.faults = [];
  }

  private async meet(call: Call): Promise<Reply | undefined> {
    this.calls.push(call);
    const fault = this.faults.find(
      ({method = call.method, path, left}) =>
        left > 0 && method === call.method && call.path.startsWith(path),
    );
    if (!fault) return undefined;
    fault.left -= 1;
    if (fault.delay) await new Promise(resolve => setTimeout(resolve, fault.delay));
    if (!fault.status) return undefined;
    return {status: fault.status, body: fault.body ?? {errors: [{code: 'sandbox_fault'}]}};
  }
}
