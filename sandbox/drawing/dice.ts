import {createHash} from 'node:crypto';

/** Chance that falls the same way for the same seed. */
export class Dice {
  private thrown = 0;

  constructor(private readonly seed: string) {}

  between(least: number, most: number): number {
    const bytes = createHash('md5')
      .update(`${this.seed}/${this.thrown++}`)
      .digest();
    return least + (bytes.readUInt32BE() / 2 ** 32) * (most - least);
  }

  pick<T>(choices: readonly T[]): T {
    return choices[Math.floor(this.between(0, choices.length))] as T;
  }
}
