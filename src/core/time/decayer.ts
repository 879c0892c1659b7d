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
