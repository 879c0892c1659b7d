import nodeCrypto from 'node:crypto';
import {SeededRandom} from './SeededRandom';

/** A running app: its timers stand still while it sleeps, and end with it. */
export interface AppProcess {
  isAsleep: boolean;
  hasEnded: boolean;
  /** By how many ms the phone's clock is wrong. */
  clockOffsetMs: number;
}

interface VirtualTimer {
  due: number;
  /** Whose it is; the platform's and the evening's belong to no process. */
  process?: AppProcess;
  callback: () => unknown;
  /** Comes from outside: it waits for a sleeping process, and is there when that wakes. */
  isFromOutside: boolean;
}

const START_TIME = Date.UTC(2027, 0, 5, 18);
const RealDate = Date;
const {setImmediate} = globalThis;

/** More than any screen takes to be drawn. */
const MAX_TURNS = 1000;

let now = START_TIME;
let timers: VirtualTimer[] = [];
/** Whose code runs: one process at a time does something, until it has nothing left to do. */
let runningProcess: AppProcess | undefined;
let pendingImmediates = 0;
let seed = 0;
let random = new SeededRandom(0);

/** The one time of an evening. None passes but by `pass`, and that takes no real time. */
export const clock = {
  /** What moves on screens without end would fill an hour by itself. */
  frameMs: 200,
  now: () => now,
  getElapsedMs: () => now - START_TIME,
  getRunningProcess: () => runningProcess,

  reset(newSeed: number): void {
    [now, timers, runningProcess, pendingImmediates] = [START_TIME, [], undefined, 0];
    seed = newSeed;
    random = new SeededRandom(seed);
  },

  setTimer(
    ms: number,
    callback: () => unknown,
    process?: AppProcess,
    isFromOutside = false,
  ): VirtualTimer {
    const timer = {due: now + Math.max(ms || 0, 0), callback, process, isFromOutside};
    timers.push(timer);
    return timer;
  },

  requestFrame: (callback: (time: number) => void) =>
    clock.setTimer(clock.frameMs, () => void callback(now - START_TIME), runningProcess),

  /** Lets a process do something, with all that follows from it at once. */
  async runInProcess<T>(process: AppProcess | undefined, callback: () => T): Promise<Awaited<T>> {
    const previousProcess = runningProcess;
    runningProcess = process;
    try {
      const result = await callback();
      await waitUntilIdle();
      return result;
    } finally {
      runningProcess = previousProcess;
    }
  },

  async advance(ms: number): Promise<void> {
    const end = now + ms;
    for (let next = findNextTimer(end); next; next = findNextTimer(end)) {
      timers.splice(timers.indexOf(next), 1);
      if (next.due > now) {
        now = next.due;
        // Anew at each moment: a package draws as it loads, but loads only in the first evening.
        random = new SeededRandom(seed + now * 1000);
      }
      if (!next.process?.hasEnded) await clock.runInProcess(next.process, next.callback);
    }
    now = end;
  },

  /** The process has slept so long: its timers go on where they stood. */
  delayTimers(process: AppProcess, ms: number): void {
    for (const timer of timers) {
      if (timer.process === process && !timer.isFromOutside) timer.due += ms;
    }
  },

  /** Puts this clock and its chance in the place of the machine's. */
  install(): void {
    process.env.TZ = 'UTC';
    const startTimer = (callback: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => {
      // Never at once: what repeats itself without a pause would hold the time up.
      const timer = clock.setTimer(
        Math.max(ms || 0, 1),
        () => void callback(...args),
        runningProcess,
      );
      return Object.assign(timer, {unref: () => timer, ref: () => timer});
    };
    const stopTimer = (timer?: VirtualTimer) => {
      if (timers.includes(timer as VirtualTimer))
        timers.splice(timers.indexOf(timer as VirtualTimer), 1);
    };
    RealDate.now = () => Math.floor(now + (runningProcess?.clockOffsetMs ?? 0));
    Math.random = () => random.number();
    Object.assign(nodeCrypto, {randomBytes, randomUUID: () => randomBytes(16).toString('hex')});
    Object.defineProperty(crypto, 'getRandomValues', {
      configurable: true,
      value: (bytes: Uint8Array) => bytes.map((_, i) => (bytes[i] = random.number(256))),
    });
    Object.assign(globalThis, {
      Date: new Proxy(RealDate, {
        construct: (target, args) => new target(...((args.length ? args : [Date.now()]) as [])),
      }),
      performance: {now: () => now - START_TIME, mark() {}, measure() {}},
      setTimeout: startTimer,
      clearTimeout: stopTimer,
      setInterval(act: (...args: unknown[]) => void, ms: number, ...args: unknown[]) {
        const timer = startTimer(function again() {
          Object.assign(timer, {due: now + Math.max(ms || 0, 1)});
          timers.push(timer);
          act(...args);
        }, ms);
        return timer;
      },
      clearInterval: stopTimer,
      requestAnimationFrame: clock.requestFrame,
      cancelAnimationFrame: stopTimer,
      setImmediate(act: (...args: unknown[]) => void, ...args: unknown[]) {
        pendingImmediates += 1;
        return setImmediate(() => {
          pendingImmediates -= 1;
          act(...args);
        });
      },
    });
  },
};

const randomBytes = (count: number) =>
  Buffer.from(Array.from({length: count}, () => random.number(256)));

/** Until no promise and no immediate is left. */
async function waitUntilIdle(): Promise<void> {
  for (let turns = 0; turns === 0 || pendingImmediates > 0; turns++) {
    if (turns > MAX_TURNS) throw new Error('The app goes on without a pause');
    await new Promise(resolve => setImmediate(resolve));
  }
}

/** Of those that are due together, the one that was set first. */
function findNextTimer(end: number): VirtualTimer | undefined {
  let next: VirtualTimer | undefined;
  for (const timer of timers) {
    if (timer.due <= end && !timer.process?.isAsleep && (!next || timer.due < next.due))
      next = timer;
  }
  return next;
}
