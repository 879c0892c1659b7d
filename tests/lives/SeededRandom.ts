/** A random number generator that returns the same numbers for the same seed. */
export class SeededRandom {
  constructor(private seed: number) {}

  /** Returns a number from 0 (inclusive) to `limit` (exclusive). */
  number(limit = 1): number {
    this.seed = (this.seed + 0x6d2b79f5) | 0;
    let value = Math.imul(this.seed ^ (this.seed >>> 15), 1 | this.seed);
    value = (value + Math.imul(value ^ (value >>> 7), 61 | value)) ^ value;
    return (((value ^ (value >>> 14)) >>> 0) / 2 ** 32) * limit;
  }

  between = (min: number, max: number): number => min + this.number(max - min);
  boolean = (probability: number): boolean => this.number() < probability;
  pick = <T>(list: readonly T[]): T => list[Math.floor(this.number(list.length))] as T;
}
