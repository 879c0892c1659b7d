/**
 * Returns a setting that `publishConfiguration` has stored, or an empty string if the setting is
 * missing.
 */
export function getSetting(name: string): string {
  const value = (globalThis as Record<string, unknown>)[name];
  return value === undefined || value === null || value === false ? '' : String(value);
}

/** Whether a setting is on. Settings of a build are strings, so "false" also counts as off. */
export function isSettingEnabled(name: string): boolean {
  const value = getSetting(name);
  return value !== '' && value !== 'false';
}
