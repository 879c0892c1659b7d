import {HttpError} from '#sandbox/http';
import type {Nickname} from '#sandbox/world/story';
import {clock} from './clock';
import type {Device} from './device';
import {disruptions} from './disruptions';
import {findFaults} from './findFaults';
import {NO_FAULTS, SimulatedNetwork} from './network';
import {type SimulatedApp, SimulatedPhone} from './phone';
import {SeededRandom} from './SeededRandom';

/** What somebody does, on a phone or beside it. Tells it in words, or nothing if it can't be done now. */
export type SimulationStep<A extends SimulatedApp = SimulatedApp> = (
  phone: SimulatedPhone<A>,
  simulation: Simulation<A>,
) => string | undefined | Promise<string | undefined>;

/** A part of the app, with all that players do there. */
export interface SimulationArea<A extends SimulatedApp = SimulatedApp> {
  /** Who signs in on a phone, perhaps on two. */
  phones: readonly Nickname[];
  steps: Record<string, SimulationStep<A>>;
  /** How much happens, where an evening takes long to begin. What can't be done doesn't count. */
  stepCount?: number;
  /** Trouble begins with the app's start. */
  hasFaultsFromStart?: boolean;
  /** What still happens after the hour of calm: it has to show without any gap. */
  runFinalSteps?(phone: SimulatedPhone<A>, simulation: Simulation<A>): Promise<void>;
  /** What is open on a phone, for a new one to open too. */
  getOpenPages(phone: SimulatedPhone<A>): unknown[];
  /** What each phone shows of that, or holds, at the same moment. */
  readPages(
    phones: SimulatedPhone<A>[],
    opened: unknown[],
    simulation: Simulation<A>,
  ): Promise<unknown[]>;
  /** Whether a phone may differ in this from a new one. */
  isAcceptable?(difference: string): boolean;
  /** What the area must hold beside what all do. */
  findFaults?(simulation: Simulation<A>): string[];
}

export interface WrittenMessage<A extends SimulatedApp> {
  phone: SimulatedPhone<A>;
  /** Who was signed in. */
  author: string;
  channelId: string;
  /** Empty for a picture. */
  body: string;
  uploadId?: string;
  /** It was typed, and not sent. */
  isDraft?: boolean;
  /** The player has deleted it, or signed out before it left. */
  mayBeMissing?: boolean;
}

const MINUTE_MS = 60_000;
const DAY_S = 86_400;

/** One evening of one to three phones, from a seed: what happens, and what is found wrong with it. */
export class Simulation<A extends SimulatedApp = SimulatedApp> {
  readonly random: SeededRandom;
  readonly network: SimulatedNetwork;
  readonly phones: SimulatedPhone<A>[];
  /** Everything in the order of time. */
  readonly log: string[] = [];
  /** The messages that players have written. */
  readonly writtenMessages: WrittenMessage<A>[] = [];
  /** What a step has found wrong. */
  readonly faults: string[] = [];
  calmSince = 0;

  constructor(
    readonly area: SimulationArea<A>,
    readonly seed: number,
    private readonly startApp: (device: Device) => A,
    isMinimal = seed % 3 === 0,
  ) {
    clock.reset(seed);
    this.random = new SeededRandom(seed);
    this.network = new SimulatedNetwork(seed, this.addToLog);
    this.network.platform.world.chats.scriptedPlayers.isEnabled = false;
    if (isMinimal) {
      this.network.platform.control.enableMinimalMode(seed);
      this.addToLog('the platform', 'does no more than it has to');
    }
    this.phones = area.phones.map((nickname, i) =>
      this.createPhone(
        nickname,
        area.phones.indexOf(nickname) === i ? nickname : `${nickname}'s other phone`,
      ),
    );
  }

  addToLog = (who: string, what: string): void => {
    const time = new Date(clock.getElapsedMs()).toISOString().slice(11, 23);
    this.log.push(`${time}  ${who}: ${what}`);
  };

  createPhone(nickname: Nickname, name: string): SimulatedPhone<A> {
    const phone = new SimulatedPhone(name, nickname, this.network, this.startApp);
    const {refresh_token} = this.network.platform.world.logins.issueTokens(phone.playerId);
    phone.keychain.set('refresh_token', refresh_token);
    return phone;
  }

  /** Lets time pass, and the phones draw what has come. */
  async advanceTime(ms: number): Promise<void> {
    await clock.advance(ms);
    for (const phone of this.phones) await phone.waitForLayout();
  }

  /** Plays it to the end. Gives what the judges have found. */
  async run(): Promise<string[]> {
    const {area, random} = this;
    if (area.hasFaultsFromStart)
      disruptions.weather?.(this.phones[0] as SimulatedPhone<A>, this as never);
    for (const phone of this.phones) await phone.start();
    await this.advanceTime(area.hasFaultsFromStart ? random.number(3000) : MINUTE_MS / 2);
    const steps = Object.values(area.steps);
    const disruptionSteps: SimulationStep<A>[] = Object.values(disruptions as never);
    for (let remainingSteps = area.stepCount ?? random.between(10, 40); remainingSteps > 0; ) {
      const phone = random.pick(this.phones);
      const choice = random.boolean(0.3) ? disruptionSteps : steps;
      let result: string | false | undefined;
      // Who finds one thing impossible does another.
      for (let tries = area.stepCount && choice === steps ? 10 : 1; tries > 0 && !result; tries--) {
        const step = random.pick(choice);
        result = !phone.process.isAsleep && (await this.tryStep(step, phone));
      }
      if (result) this.addToLog(phone.name, `— ${result}`);
      if (result || !area.stepCount) remainingSteps--;
      await this.advanceTime(random.boolean(0.3) ? random.number(20) : random.number(8000));
    }
    await this.stopFaults();
    return findFaults(this);
  }

  /** What the platform refuses at the moment is not done. */
  async tryStep(step: SimulationStep<A>, phone: SimulatedPhone<A>): Promise<string | undefined> {
    try {
      return await step(phone, this);
    } catch (error) {
      if (error instanceof HttpError) return undefined;
      throw error;
    }
  }

  /**
   * Everybody and everything is well again, for most of an hour. With a new token a phone connects and
   * reads anew, which would heal what is to be found: those that it gets from now on last.
   */
  private async stopFaults(): Promise<void> {
    this.addToLog('simulation', 'calms down');
    this.calmSince = clock.now();
    this.network.conditions = NO_FAULTS;
    this.network.platform.world.logins.accessTokenLifetime = DAY_S;
    clock.frameMs = 20_000;
    for (const phone of this.phones) {
      await phone.wake();
      await phone.setOnline(true);
    }
    for (const minutes of [1, 18, 20]) {
      await this.advanceTime(minutes * MINUTE_MS);
      for (const phone of this.phones) if (phone.isLoginRejected) await phone.signIn();
      // One service may have refused for ever, as far as a phone could tell.
      if (minutes > 1) this.network.failingService = undefined;
    }
    await this.advanceTime(6 * MINUTE_MS);
    clock.frameMs = 200;
  }
}
