/** The export of a file in `bench/figures`: a function for each title, which returns the result. */
export type Figures = Record<string, () => string | Promise<string>>;

const FRAME_MS = 1000 / 60;

export const formatFrameShare = (ms: number) =>
  `${((ms / FRAME_MS) * 100).toFixed(1)} % of a frame  (${ms.toFixed(3)} ms)`;

/** Waits long enough for pending requests and animations to finish. */
export const waitUntilIdle = () => new Promise(resolve => setTimeout(resolve, 500));

/** Returns the median duration of many runs, in ms. */
export function measureMedianTime(run: (n: number) => void, runs = 300): number {
  const times = Array.from({length: runs}, (_, n) => {
    const start = performance.now();
    run(n);
    return performance.now() - start;
  });
  return times.sort((a, b) => a - b)[Math.floor(runs / 2)] ?? 0;
}
