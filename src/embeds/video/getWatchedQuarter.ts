/**
 * Returns for each quarter of a video whether playback has reached the end of that quarter. Both
 * parameters are in seconds.
 */
export function getWatchedQuarter(position: number, duration: number) {
  const hasSeen = (quarters: number) => position >= (duration / 4) * quarters;
  return {view_q1: hasSeen(1), view_q2: hasSeen(2), view_q3: hasSeen(3), view_q4: hasSeen(4)};
}
