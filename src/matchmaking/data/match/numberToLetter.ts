const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** Group 1 is A, 26 is Z, 27 is AA. Anything but a whole number from 1 on stays as it is. */
export function numberToLetter(value: number | string): string {
  let remaining = Number.parseInt(String(value), 10);
  if (!(remaining >= 1)) return String(value);
  let letters = '';
  for (; remaining > 0; remaining = Math.floor((remaining - 1) / ALPHABET.length)) {
    letters = ALPHABET[(remaining - 1) % ALPHABET.length] + letters;
  }
  return letters;
}
