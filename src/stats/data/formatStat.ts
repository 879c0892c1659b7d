import type {IntlShape} from 'react-intl';

export const NO_VALUE = '-';

/** Converts a stat to a number, because the service sends numbers as strings. */
export function parseStat(value: unknown): number | undefined {
  const number = Number.parseFloat(String(value));
  return Number.isFinite(number) ? number : undefined;
}

export function formatStat(value: unknown, intl: Pick<IntlShape, 'formatNumber'>): string {
  const number = parseStat(value);
  return number === undefined ? NO_VALUE : intl.formatNumber(number);
}
