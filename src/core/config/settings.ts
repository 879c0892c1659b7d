/**
 * One published setting as a text; empty while it is missing. Settings are read when they are
 * needed, by name, so that a module can be loaded by a test that publishes none.
 */
export function getSetting(name: string): string {
  const value = (globalThis as Record<string, unknown>)[name];
  return value === undefined || value === null || value === false ? '' : String(value);
}

/** Whether a flag is on. Build files hold texts, so "false" counts as off here. */
export function isSettingEnabled(name: string): boolean {
  const value = getSetting(name);
  return value !== '' && value !== 'false';
}
