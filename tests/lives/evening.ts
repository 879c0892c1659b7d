import {Refusal} from '#sandbox/http';
import type {Nickname} from '#sandbox/world/story';
import {Chance} from './chance';
import {clock} from './clock';
import type {Device} from './device';
import {judge} from './judges';
import {mishaps} from './mishaps';
import {CALM, Network} from './network';
import {type App, Phone} from './phone';

/** What somebody does, on a phone or beside it. Tells it in words, or nothing if it can't be done now. */
export type Step<A extends App = App> = (
  phone: Phone<A>,
  evening: Evening<A>,
) => string | undefined | Promise<string | undefined>;

/** A part of the app, with all that players do there. */
export interface Area<A extends App = App> {
  /** Who signs in on a phone, perhaps on two. */
  phones: readonly Nickname[];
  steps: Record<string, Step<A>>;
  /** How much happens, where an evening takes long to begin. What can't be done doesn't count. */
  length?: number;
  /** Trouble begins with the app's start. */
  isRoughFromStart?: boolean;
  /** What still happens after the hour of calm: it has to show without any gap. */
  lastly?(phone: Phone<A>, evening: Evening<A>): Promise<void>;
  /** What is open on a phone, for a new one to open too. */
  opened(phone: Phone<A>): unknown[];
  /** What each phone shows of that, or holds, at the same moment. */
  read(phones: Phone<A>[], opened: unknown[], evening: Evening<A>): Promise<unknown[]>;
  /** Whether a phone may differ in this from a new one. */
  isRight?(difference: string): boolean;
  /** What the area must hold beside what all do. */
  judge?(evening: Evening<A>): string[];
}

export interface Written<A extends App> {
  phone: Phone<A>;
  /** Who was signed in. */
  author: string;
  channelId: string;
  /** Empty for a picture. */
  body: string;
  uploadId?: string;
  /** It was typed, and not sent. */
  isDraft?: boolean;
  /** The player has deleted it, or signed out before it left. */
  mayBeGone?: boolean;
}

const MINUTE_MS = 60_000;
const DAY_S = 86_400;

/** One evening of one to three phones, from a seed: what happens, and what is found wrong with it. */
export class Evening<A extends App = App> {
  readonly chance: Chance;
  readonly network: Network;
  readonly phones: Phone<A>[];
  /** Everything in the order of time. */
  readonly story: string[] = [];
  /** The messages that players have written. */
  readonly written: Written<A>[] = [];
  /** What a step has found wrong. */
  readonly faults: string[] = [];
  calmSince = 0;

  constructor(
    readonly area: Area<A>,
    readonly seed: number,
    private readonly boot: (device: Device) => A,
    isBare = seed % 3 === 0,
  ) {
    clock.reset(seed);
    this.chance = new Chance(seed);
    this.network = new Network(seed, this.tell);
    this.network.platform.world.chats.scripts.isOn = false;
    if (isBare) {
      this.network.platform.control.bare(seed);
      this.tell('the platform', 'does no more than it has to');
    }
    this.phones = area.phones.map((nickname, i) =>
      this.makePhone(
        nickname,
        area.phones.indexOf(nickname) === i ? nickname : `${nickname}'s other phone`,
      ),
    );
  }

  tell = (who: string, what: string): void => {
    const time = new Date(clock.sinceStart()).toISOString().slice(11, 23);
    this.story.push(`${time}  ${who}: ${what}`);
  };

  makePhone(nickname: Nickname, name: string): Phone<A> {
    const phone = new Phone(name, nickname, this.network, this.boot);
    const {refresh_token} = this.network.platform.world.logins.grant(phone.playerId);
    phone.keychain.set('refresh_token', refresh_token);
    return phone;
  }

  /** Lets time pass, and the phones draw what has come. */
  async pass(ms: number): Promise<void> {
    await clock.pass(ms);
    for (const phone of this.phones) await phone.draw();
  }

  /** Plays it to the end. Gives what the judges have found. */
  async play(): Promise<string[]> {
    const {area, chance} = this;
    if (area.isRoughFromStart) mishaps.weather?.(this.phones[0] as Phone<A>, this as never);
    for (const phone of this.phones) await phone.start();
    await this.pass(area.isRoughFromStart ? chance.number(3000) : MINUTE_MS / 2);
    const steps = Object.values(area.steps);
    const troubles: Step<A>[] = Object.values(mishaps as never);
    for (let left = area.length ?? chance.between(10, 40); left > 0; ) {
      const phone = chance.pick(this.phones);
      const choice = chance.happens(0.3) ? troubles : steps;
      let done: string | false | undefined;
      // Who finds one thing impossible does another.
      for (let tries = area.length && choice === steps ? 10 : 1; tries > 0 && !done; tries--) {
        const step = chance.pick(choice);
        done = !phone.life.isAsleep && (await this.attempt(step, phone));
      }
      if (done) this.tell(phone.name, `— ${done}`);
      if (done || !area.length) left--;
      await this.pass(chance.happens(0.3) ? chance.number(20) : chance.number(8000));
    }
    await this.calmDown();
    return judge(this);
  }

  /** What the platform refuses at the moment is not done. */
  async attempt(step: Step<A>, phone: Phone<A>): Promise<string | undefined> {
    try {
      return await step(phone, this);
    } catch (error) {
      if (error instanceof Refusal) return undefined;
      throw error;
    }
  }

  /**
   * Everybody and everything is well again, for most of an hour. With a new token a phone connects and
   * reads anew, which would heal what is to be found: those that it gets from now on last.
   */
  private async calmDown(): Promise<void> {
    this.tell('evening', 'calms down');
    this.calmSince = clock.now();
    this.network.weather = CALM;
    this.network.platform.world.logins.accessTokenLifetime = DAY_S;
    clock.frameMs = 20_000;
    for (const phone of this.phones) {
      await phone.wake();
      await phone.setOnline(true);
    }
    for (const minutes of [1, 18, 20]) {
      await this.pass(minutes * MINUTE_MS);
      for (const phone of this.phones) if (phone.isRejected) await phone.signIn();
      // One service may have refused for ever, as far as a phone could tell.
      if (minutes > 1) this.network.stubborn = undefined;
    }
    await this.pass(6 * MINUTE_MS);
    clock.frameMs = 200;
  }
}
