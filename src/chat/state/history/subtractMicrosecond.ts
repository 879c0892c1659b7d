/** Returns the time one microsecond earlier, in the archive's format with six decimal places. */
export function subtractMicrosecond(timestamp: string): string {
  const [, digits = '0'] = /\.\d{3}(\d{3})Z$/.exec(timestamp) ?? [];
  const microseconds = Date.parse(timestamp) * 1000 + Number(digits) - 1;
  if (Number.isNaN(microseconds)) return timestamp;
  const rest = String(microseconds % 1000).padStart(3, '0');
  return new Date(Math.floor(microseconds / 1000)).toISOString().replace('Z', `${rest}Z`);
}
