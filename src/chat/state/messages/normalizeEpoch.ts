import logger from '#/core/log/logger';

/** Converts a timestamp in any of the server's formats to epoch milliseconds. */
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
