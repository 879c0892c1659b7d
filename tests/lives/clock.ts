import nodeCrypto from 'node:crypto';
import {SeededRandom} from './SeededRandom';

/** A running app. Its timers pause while the app sleeps, and stop when the app ends. */
export interface AppProcess {
  isAsleep: boolean;
  hasEnded: boolean;
  /** How many ms the phone's clock is ahead of the real time. */
  clockOffsetMs: number;
}

interface VirtualTimer {
  due: number;
  /** The app that has set the timer. Timers of the platform and the simulation have no process. */
  process?: AppProcess;
  callback: () => unknown;
  /**
   * Whether the timer stands for an event from outside, such as a response. An app that is asleep
   * at that time receives the event as soon as it wakes up.
   */
  isFromOutside: boolean;
}

const START_TIME = Date.UTC(2027, 0, 5, 18);
const RealDate = Date;
const {setImmediate} = globalThis;

/** More turns of the event loop than any screen needs to render. */
const MAX_TURNS = 1000;

let now = START_TIME;
let timers: VirtualTimer[] = [];
/** The process whose code is running. Processes run one at a time, each until it is idle. */
let runningProcess: AppProcess | undefined;
let pendingImmediates = 0;
let seed = 0;
let random = new SeededRandom(0);

/** The virtual clock of a simulation. Time passes only in `advance`, which never really waits. */
export const clock = {
  /**
   * The time between two animation frames. With a realistic value, endless animations would take
   * most of the simulation's computing time.
   */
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

  /** Runs a callback in a process, and waits until the process is idle again. */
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
        // Start a new random sequence at each point in time. Some packages use random numbers while
        // they load, which happens only in the first simulation of a process. In a single sequence,
        // all later numbers would depend on that.
        random = new SeededRandom(seed + now * 1000);
      }
      if (!next.process?.hasEnded) await clock.runInProcess(next.process, next.callback);
    }
    now = end;
  },

  /** Delays the timers of an app that has slept for `ms`. They continue where they stopped. */
  delayTimers(process: AppProcess, ms: number): void {
    for (const timer of timers) {
      if (timer.process === process && !timer.isFromOutside) timer.due += ms;
    }
  },

  /** Replaces the machine's clock and random number generator with virtual ones. */
  install(): void {
    process.env.TZ = 'UTC';
    const startTimer = (callback: (...args: unknown[]) => void, ms = 0, ...args: unknown[]) => {
      // Wait at least 1 ms. If a timer restarted itself without a delay, the virtual time would
      // stop.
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

/** Waits until all promises and `setImmediate` callbacks are done. */
async function waitUntilIdle(): Promise<void> {
  for (let turns = 0; turns === 0 || pendingImmediates > 0; turns++) {
    if (turns > MAX_TURNS) throw new Error('The app never becomes idle');
    await new Promise(resolve => setImmediate(resolve));
  }
}

/** Returns the next timer that is due by `end`. Of several due timers, the oldest comes first. */
function findNextTimer(end: number): VirtualTimer | undefined {
  let next: VirtualTimer | undefined;
  for (const timer of timers) {
    if (timer.due <= end && !timer.process?.isAsleep && (!next || timer.due < next.due))
      next = timer;
  }
  return next;
}
