import nodeCrypto from 'node:crypto';
import {Chance} from './chance';

/** A running app: its timers stand still while it sleeps, and end with it. */
export interface Process {
  isAsleep: boolean;
  isOver: boolean;
  /** By how many ms the phone's clock is wrong. */
  clockError: number;
}

interface Timer {
  due: number;
  /** Whose it is; the platform's and the evening's belong to no process. */
  process?: Process;
  act: () => unknown;
  /** Comes from outside: it waits for a sleeping process, and is there when that wakes. */
  isArrival: boolean;
}

const START = Date.UTC(2027, 0, 5, 18);
const RealDate = Date;
const {setImmediate} = globalThis;

/** More than any screen takes to be drawn. */
const MOST_TURNS = 1000;

let now = START;
let timers: Timer[] = [];
/** Whose code runs: one process at a time does something, until it has nothing left to do. */
let running: Process | undefined;
let immediates = 0;
let seed = 0;
let noise = new Chance(0);

/** The one time of an evening. None passes but by `pass`, and that takes no real time. */
export const clock = {
  /** What moves on screens without end would fill an hour by itself. */
  frameMs: 200,
  now: () => now,
  sinceStart: () => now - START,
  running: () => running,

  reset(newSeed: number): void {
    [now, timers, running, immediates] = [START, [], undefined, 0];
    seed = newSeed;
    noise = new Chance(seed);
  },

  after(ms: number, act: () => unknown, process?: Process, isArrival = false): Timer {
    const timer = {due: now + Math.max(ms || 0, 0), act, process, isArrival};
    timers.push(timer);
    return timer;
  },

  requestFrame: (act: (time: number) => void) =>
    clock.after(clock.frameMs, () => void act(now - START), running),

  /** Lets a process do something, with all that follows from it at once. */
  async perform<T>(process: Process | undefined, act: () => T): Promise<Awaited<T>> {
    const before = running;
    running = process;
    try {
      const result = await act();
      await settle();
      return result;
    } finally {
      running = before;
    }
  },

  async pass(ms: number): Promise<void> {
    const end = now + ms;
    for (let next = nextBefore(end); next; next = nextBefore(end)) {
      timers.splice(timers.indexOf(next), 1);
      if (next.due > now) {
        now = next.due;
        // Anew at each moment: a package draws as it loads, but loads only in the first evening.
        noise = new Chance(seed + now * 1000);
      }
      if (!next.process?.isOver) await clock.perform(next.process, next.act);
    }
    now = end;
  },

  /** The process has slept so long: its timers go on where they stood. */
  delayTimers(process: Process, ms: number): void {
    for (const timer of timers) {
      if (timer.process === process && !timer.isArrival) timer.due += ms;
    }
  },

  /** Puts this clock and its chance in the place of the machine's. */
  install(): void {
    process.env.TZ = 'UTC';
    const start = (act: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => {
      // Never at once: what repeats itself without a pause would hold the time up.
      const timer = clock.after(Math.max(ms || 0, 1), () => void act(...args), running);
      return Object.assign(timer, {unref: () => timer, ref: () => timer});
    };
    const stop = (timer?: Timer) => {
      if (timers.includes(timer as Timer)) timers.splice(timers.indexOf(timer as Timer), 1);
    };
    RealDate.now = () => Math.floor(now + (running?.clockError ?? 0));
    Math.random = () => noise.number();
    Object.assign(nodeCrypto, {randomBytes, randomUUID: () => randomBytes(16).toString('hex')});
    Object.defineProperty(crypto, 'getRandomValues', {
      configurable: true,
      value: (bytes: Uint8Array) => bytes.map((_, i) => (bytes[i] = noise.number(256))),
    });
    Object.assign(globalThis, {
      Date: new Proxy(RealDate, {
        construct: (target, args) => new target(...((args.length ? args : [Date.now()]) as [])),
      }),
      performance: {now: () => now - START, mark() {}, measure() {}},
      setTimeout: start,
      clearTimeout: stop,
      setInterval(act: (...args: unknown[]) => void, ms: number, ...args: unknown[]) {
        const timer = start(function again() {
          Object.assign(timer, {due: now + Math.max(ms || 0, 1)});
          timers.push(timer);
          act(...args);
        }, ms);
        return timer;
      },
      clearInterval: stop,
      requestAnimationFrame: clock.requestFrame,
      cancelAnimationFrame: stop,
      setImmediate(act: (...args: unknown[]) => void, ...args: unknown[]) {
        immediates += 1;
        return setImmediate(() => {
          immediates -= 1;
          act(...args);
        });
      },
    });
  },
};

const randomBytes = (count: number) =>
  Buffer.from(Array.from({length: count}, () => noise.number(256)));

/** Until no promise and no immediate is left. */
async function settle(): Promise<void> {
  for (let turns = 0; turns === 0 || immediates > 0; turns++) {
    if (turns > MOST_TURNS) throw new Error('The app goes on without a pause');
    await new Promise(resolve => setImmediate(resolve));
  }
}

/** Of those that are due together, the one that was set first. */
function nextBefore(end: number): Timer | undefined {
  let next: Timer | undefined;
  for (const timer of timers) {
    if (timer.due <= end && !timer.process?.isAsleep && (!next || timer.due < next.due))
      next = timer;
  }
  return next;
}
