const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

/** In each script the ten digits follow one another from its zero on. */
function digitToNumber(digit: string): number {
  const code = digit.codePointAt(0) ?? 0;
  let zero = code;
  while (isDigit(zero - 1)) zero -= 1;
  return (code - zero) % 10;
}

/** Number pads type the digits of the phone's language; what reads numbers knows only 0 to 9. */
export const toLatinDigits = (text: string): string =>
  text.replace(/\p{Nd}/gu, digit => String(digitToNumber(digit)));
