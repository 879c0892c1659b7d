/** A source of chance that gives the same for the same seed. */
export class SeededRandom {
  constructor(private seed: number) {}

  /** From 0 up to, not including, `limit`. */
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
