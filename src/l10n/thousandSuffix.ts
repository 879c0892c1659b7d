const SUFFIXES = ['', 'K', 'M'];

/**
 * Shortens a number to thousands or millions, and always rounds down. For 12,999, `thousand` is 12
 * and `suffix` is "K".
 */
export function thousandSuffix(value: number | string, decimals = 0) {
  const number = Number(value);
  if (Number.isNaN(number)) return {value: 0, thousand: 0, suffix: ''};
  let power = 0;
  while (power < 2 && number / 1000 ** power >= 1000) power += 1;
  const scale = 10 ** decimals;
  const thousand = Math.floor((number * scale) / 1000 ** power) / scale;
  return {value: number, thousand, suffix: SUFFIXES[power] ?? ''};
}
