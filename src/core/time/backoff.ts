/** The wait before attempt n (from 0) of something that is tried again: longer each time. */
export function makeDecayer({
  size,
  decay,
  maxSize,
}: {
  size: number;
  decay: number;
  maxSize: number;
}) {
  return (attempt: number): number => Math.min(size * decay ** attempt, maxSize);
}

/** How long to leave a server in peace that turns down fresh tokens too, by how often it has. */
export const getRefusedTokenDelay = makeDecayer({size: 4000, decay: 2, maxSize: 60_000});

/** For what no screen waits for. Long in the end: whoever comes back to the app asks anyway. */
export const getWorkerRetryDelay = makeDecayer({size: 500, decay: 2, maxSize: 600_000});

/** For what a player looks at, and has not been told to have failed. */
export const getRefetchDelay = makeDecayer({size: 5000, decay: 2, maxSize: 120_000});
