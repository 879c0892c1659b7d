import {createHash} from 'node:crypto';

/** A random number generator that returns the same numbers for the same seed. */
export class SeededRandom {
  private drawnCount = 0;

  constructor(private readonly seed: string) {}

  between(min: number, max: number): number {
    const bytes = createHash('md5')
      .update(`${this.seed}/${this.drawnCount++}`)
      .digest();
    return min + (bytes.readUInt32BE() / 2 ** 32) * (max - min);
  }

  pick<T>(choices: readonly T[]): T {
    return choices[Math.floor(this.between(0, choices.length))] as T;
  }
}
