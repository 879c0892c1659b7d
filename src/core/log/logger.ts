/*
 * Prints messages to the console and passes errors on to the crash reports. Each method reads the
 * global flags when it is called, so a changed flag applies to the next message. What passes the
 * flags goes through `print`, which shortens HTTP errors and adds a colored label unless the
 * console is a simple one.
 */
import {isSettingEnabled} from '#/core/config/settings';
import {isApiError} from '#/core/rest/errors';
import {ZELVAN_BLUE, ZELVAN_GREEN, ZELVAN_ORANGE_900, ZELVAN_RED, ZELVAN_YELLOW} from './colors';
import {type LogDetails, logToSentry} from './crashReports';

/**
 * The keys are also the names of the console methods that `print` calls.
 */
const LEVEL_COLORS = {
  log: ZELVAN_GREEN,
  info: ZELVAN_BLUE,
  warn: ZELVAN_YELLOW,
  error: ZELVAN_RED,
} as const;

type Level = keyof typeof LEVEL_COLORS;

function getGlobal(name: string): unknown {
  return (globalThis as Record<string, unknown>)[name];
}

/** Shortens an HTTP error, because its details contain the access token and the request body. */
function toPrintable(value: unknown): unknown {
  if (!isApiError(value)) return value;
  return `${value} (${value.config?.method} ${value.config?.baseURL})`;
}

function print(level: Level, logged: unknown[]): void {
  const values = logged.map(toPrintable);
  if (getGlobal('__SIMPLE_CONSOLE__')) {
    console[level](...values);
    return;
  }
  const color = LEVEL_COLORS[level];
  // Each `%c` takes the next argument as its style, so the two styles must come directly after the
  // text and before the values.
  console[level](
    `%c Zelvan %c ${level} `,
    `background: ${ZELVAN_ORANGE_900}; color: white;`,
    `box-sizing: border-box; font-style: italic; border: 1px solid ${color}; color: ${color};`,
    ...values,
  );
}

function printInDevelopment(level: Level) {
  return (...values: unknown[]): false | undefined => {
    if (!getGlobal('__IS_NOT_DEPLOYMENT__') || !getGlobal('__IS_NOT_NODE_TEST__')) return false;
    print(level, values);
  };
}

/**
 * The app's logger. In deployed builds, errors are printed and sent as crash reports, and all other
 * messages are ignored.
 */
const logger = {
  log: printInDevelopment('log'),
  info: printInDevelopment('info'),
  warn: printInDevelopment('warn'),
  error(message: unknown = 'error', details?: LogDetails): void {
    // Reporting and printing depend on separate flags, so an error can be reported, printed, both
    // or neither.
    if (getGlobal('__IS_DEPLOYMENT__') && isSettingEnabled('__SENTRY_ENABLED__'))
      logToSentry(message, details);
    if (getGlobal('__IS_NOT_NODE_TEST__')) print('error', details ? [message, details] : [message]);
  },
};

export default logger;
