const ALPHABET = 'ABCDEFGHIJKLMNOPQRSTUVWXYZ';

/** Group 1 is A, 26 is Z, 27 is AA. Anything but a whole number from 1 on stays as it is. */
export function numberToLetter(value: number | string): string {
  let rest = Number.parseInt(String(value), 10);
  if (!(rest >= 1)) return String(value);
  let letters = '';
  for (; rest > 0; rest = Math.floor((rest - 1) / ALPHABET.length)) {
    letters = ALPHABET[(rest - 1) % ALPHABET.length] + letters;
  }
  return letters;
}
