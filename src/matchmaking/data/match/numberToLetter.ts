const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/**
 * Converts a group number to letters: 1 becomes "A", 26 "Z" and 27 "AA". Values that don't start
 * with a positive integer are returned as text.
 */
export function numberToLetter(value: number | string): string {
  let remaining = Number.parseInt(String(value), 10);
  if (!(remaining >= 1)) return String(value);
  let letters = '';
  for (; remaining > 0; remaining = Math.floor((remaining - 1) / ALPHABET.length)) {
    letters = ALPHABET[(remaining - 1) % ALPHABET.length] + letters;
  }
  return letters;
}
