import logger from '#/core/log/logger';

/** Epoch milliseconds of a time as messages carry it: a text, seconds, milliseconds or microseconds. */
export function normalizeEpoch(time: string | number): number {
  if (typeof time === 'string') return Date.parse(time);
  const digits = String(time).length;
  if (digits === 10) return time * 1000;
  if (digits === 16) return Math.round(time / 1000);
  if (digits > 10 && digits !== 13) {
    logger.error(`unknown epoch length ${digits}`, {extra: [['epoch', time]]});
  }
  return time;
}
