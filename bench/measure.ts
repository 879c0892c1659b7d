/** What a file of `bench/figures` exports: for each title, a function that gives what to print. */
export type Figures = Record<string, () => string | Promise<string>>;

/** In ms, at 60 a second. */
const FRAME_MS = 1000 / 60;

export const formatFrameShare = (ms: number) =>
  `${((ms / FRAME_MS) * 100).toFixed(1)} % of a frame  (${ms.toFixed(3)} ms)`;

/** Waits until what was begun has ended, answers and animations included. */
export const waitUntilIdle = () => new Promise(resolve => setTimeout(resolve, 500));

/** The middle one of many runs, in ms. */
export function measureMedianTime(run: (n: number) => void, runs = 300): number {
  const times = Array.from({length: runs}, (_, n) => {
    const start = performance.now();
    run(n);
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[Math.floor(runs / 2)] ?? 0;
}
