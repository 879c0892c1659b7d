import {HttpError} from '#sandbox/http';
import type {Nickname} from '#sandbox/world/story';
import {clock} from './clock';
import type {Device} from './device';
import {disruptions} from './disruptions';
import {findFaults} from './findFaults';
import {NO_FAULTS, SimulatedNetwork} from './network';
import {type SimulatedApp, SimulatedPhone} from './phone';
import {SeededRandom} from './SeededRandom';

/**
 * Something that a player or the platform does. Returns a description for the log, or undefined if
 * the step isn't possible now.
 */
export type SimulationStep<A extends SimulatedApp = SimulatedApp> = (
  phone: SimulatedPhone<A>,
  simulation: Simulation<A>,
) => string | undefined | Promise<string | undefined>;

/** A part of the app, and what players do there in simulations. */
export interface SimulationArea<A extends SimulatedApp = SimulatedApp> {
  /** The player of each phone. If a player is listed twice, they use two phones. */
  phones: readonly Nickname[];
  steps: Record<string, SimulationStep<A>>;
  /** Runs instead of random steps and the final comparison. Returns the faults that it finds. */
  runScenario?(simulation: Simulation<A>): Promise<string[]>;
  /** The number of successful steps, for areas in which a simulation starts slowly. */
  stepCount?: number;
  /** Whether faults begin together with the app. By default, they begin half a minute later. */
  hasFaultsFromStart?: boolean;
  /**
   * Runs further steps after all faults have ended. The phone must show their effects without
   * having to reconnect.
   */
  runFinalSteps?(phone: SimulatedPhone<A>, simulation: Simulation<A>): Promise<void>;
  /** Returns the open pages of a phone. A new phone then opens the same pages for comparison. */
  getOpenPages(phone: SimulatedPhone<A>): unknown[];
  /** Returns what each phone shows or stores for the given pages, at the same time. */
  readPages(
    phones: SimulatedPhone<A>[],
    opened: unknown[],
    simulation: Simulation<A>,
  ): Promise<unknown[]>;
  /** Whether a difference between a phone and a new phone is correct. */
  isAcceptable?(difference: string, phone: SimulatedPhone<A>): boolean;
  /** Checks additional rules that apply only to this area. */
  findFaults?(simulation: Simulation<A>): string[];
}

export interface WrittenMessage<A extends SimulatedApp> {
  phone: SimulatedPhone<A>;
  /** The id of the player who has written the message. */
  author: string;
  channelId: string;
  /** Empty if the message is a picture. */
  body: string;
  uploadId?: string;
  /** Whether the text was typed but not sent. */
  isDraft?: boolean;
  /** Whether the message may be missing, because the player has deleted it or signed out. */
  mayBeMissing?: boolean;
}

const MINUTE_MS = 60_000;
const DAY_S = 86_400;

/** A simulation with one or more phones. The seed determines everything that happens. */
export class Simulation<A extends SimulatedApp = SimulatedApp> {
  readonly random: SeededRandom;
  readonly network: SimulatedNetwork;
  readonly phones: SimulatedPhone<A>[];
  /** A description of every event, in chronological order. */
  readonly log: string[] = [];
  readonly writtenMessages: WrittenMessage<A>[] = [];
  /** Faults that were found by a step. */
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
      this.addToLog('the platform', 'does only what it guarantees');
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

  /** Lets time pass, and lets the phones render all changes. */
  async advanceTime(ms: number): Promise<void> {
    await clock.advance(ms);
    for (const phone of this.phones) await phone.waitForLayout();
  }

  /** Runs the whole simulation and returns the faults that were found. */
  async run(): Promise<string[]> {
    const {area, random} = this;
    if (area.runScenario) return area.runScenario(this);
    if (area.hasFaultsFromStart)
      disruptions.startNetworkFaults?.(this.phones[0] as SimulatedPhone<A>, this as never);
    for (const phone of this.phones) await phone.start();
    await this.advanceTime(area.hasFaultsFromStart ? random.number(3000) : MINUTE_MS / 2);
    const steps = Object.values(area.steps);
    const disruptionSteps: SimulationStep<A>[] = Object.values(disruptions as never);
    for (let remainingSteps = area.stepCount ?? random.between(10, 40); remainingSteps > 0; ) {
      const phone = random.pick(this.phones);
      const choice = random.boolean(0.3) ? disruptionSteps : steps;
      const maxTries = area.stepCount && choice === steps ? 10 : 1;
      const result = await this.tryRandomStep(choice, phone, maxTries);
      if (result) this.addToLog(phone.name, `— ${result}`);
      if (result || !area.stepCount) remainingSteps--;
      await this.advanceTime(random.boolean(0.3) ? random.number(20) : random.number(8000));
    }
    await this.stopFaults();
    return findFaults(this);
  }

  /** Runs a random step. If the step isn't possible now, tries other steps. */
  private async tryRandomStep(
    steps: SimulationStep<A>[],
    phone: SimulatedPhone<A>,
    maxTries: number,
  ): Promise<string | undefined> {
    for (let tries = 0; tries < maxTries; tries++) {
      const step = this.random.pick(steps);
      const result = phone.process.isAsleep ? undefined : await this.tryStep(step, phone);
      if (result) return result;
    }
    return undefined;
  }

  /** Runs a step. Returns undefined if the sandbox doesn't allow the step at the moment. */
  async tryStep(step: SimulationStep<A>, phone: SimulatedPhone<A>): Promise<string | undefined> {
    try {
      return await step(phone, this);
    } catch (error) {
      if (error instanceof HttpError) return undefined;
      throw error;
    }
  }

  /**
   * Ends all disruptions, and gives the phones most of an hour to recover. New access tokens are
   * valid for a day, because each new token makes the phone reconnect and reload its data, which
   * would hide faults.
   */
  private async stopFaults(): Promise<void> {
    this.addToLog('simulation', 'ends all disruptions');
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
      // The faulty service only works again after 19 minutes, because the app must also recover
      // from a long failure.
      if (minutes > 1) this.network.failingService = undefined;
    }
    await this.advanceTime(6 * MINUTE_MS);
    clock.frameMs = 200;
  }
}
