/**
 * Whether this code runs on CI. There, `env` throws an error if a setting is empty, or if it is
 * missing and has no fallback, so that such a build is never released.
 */
const isContinuousIntegration = process.env.CI !== undefined && process.env.CI !== 'false';

const HINT = "please check your declaration of it. Usually right under 'at env' in Stacktrace.";

/** Returns a value that was read from `process.env`, or the fallback if the value is missing. */
export function env<T, F = undefined>(value: T, fallback?: F): NonNullable<T> | F {
  if (!isContinuousIntegration && !value) return fallback as F;
  if (value === undefined) {
    if (fallback !== undefined) return fallback;
    throw new Error(`An environment variable was NOT found in process.env, ${HINT}`);
  }
  if (typeof value === 'string' && value.trim() === '') {
    throw new Error(`An environment variable was found EMPTY in process.env, ${HINT}`);
  }
  return value as NonNullable<T>;
}
