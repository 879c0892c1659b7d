/*
 * Checks what the logger prints under different global flags, and how releases are named. The
 * flags stay set on `globalThis` after a call of `printed`.
 */
import logger from './logger';
import {getReleaseName} from './startCrashReports';

const LEVELS = ['log', 'info', 'warn', 'error'] as const;

function printed(flags: Record<string, unknown>) {
  // The string `'false'` is truthy, so lines are printed without labels unless a test passes the
  // boolean.
  Object.assign(globalThis, {__IS_NOT_NODE_TEST__: true, __SIMPLE_CONSOLE__: 'false', ...flags});
  const lines: unknown[][] = [];
  for (const level of LEVELS) {
    jest.spyOn(console, level).mockImplementation((...values) => lines.push([level, ...values]));
    logger[level]('x');
  }
  return lines;
}

test('deployed builds only print errors, and a plain console shows no labels', () => {
  const all = LEVELS.map(level => [level, 'x']);
  expect(printed({__IS_NOT_DEPLOYMENT__: true})).toEqual(all);
  expect(printed({__IS_NOT_DEPLOYMENT__: false})).toEqual([['error', 'x']]);
  const [labelled] = printed({__IS_NOT_DEPLOYMENT__: true, __SIMPLE_CONSOLE__: false});
  // Index 0 is the level that the mock adds, so the label comes at index 1, followed by two styles
  // and the logged value.
  expect(labelled?.[1]).toBe('%c Zelvan %c log ');
  expect(labelled?.at(-1)).toBe('x');
});

test('crash reports are grouped by app build or over-the-air update', () => {
  const device = {bundleId: 'com.zelvan.app', appVersion: '1.2.0', buildNumber: '7'};
  const store = {release: 'com.zelvan.app@1.2.0+7'};
  expect(getReleaseName({...device, platform: 'ios'})).toEqual(store);
  // The update's label takes the place of the build number, so `+7` becomes `+codepush:v3`.
  expect(getReleaseName({...device, platform: 'android', updateLabel: 'v3'})).toEqual({
    release: 'com.zelvan.app@1.2.0+codepush:v3',
    distribution: 'v3',
  });
  expect(getReleaseName({...device, platform: 'ios', updateLabel: 'v3'}).release).toBe(
    'com.zelvan.app.mobile@1.2.0+codepush:v3',
  );
});
