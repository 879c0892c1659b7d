const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

/**
 * Returns a digit's value by counting the digits before it in Unicode, where each script has ten
 * digits from zero to nine. `% 10` is needed, because the ten digits of another script can come
 * directly before these digits.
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
