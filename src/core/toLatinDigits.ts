const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

/**
 * Returns the value of a digit in any script. In Unicode, the digits zero to nine of a script are
 * consecutive, so this counts the digits before the given one. `% 10` is needed, because another
 * script's ten digits can come directly before this script's zero.
 */
function digitToNumber(digit: string): number {
  const code = digit.codePointAt(0) ?? 0;
  let zero = code;
  while (isDigit(zero - 1)) zero -= 1;
  return (code - zero) % 10;
}

/**
 * Converts the digits of all scripts to 0–9. Number pads type the digits of the phone's language,
 * but `Number` can only read 0–9.
 */
export const toLatinDigits = (text: string): string =>
  text.replace(/\p{Nd}/gu, digit => String(digitToNumber(digit)));
