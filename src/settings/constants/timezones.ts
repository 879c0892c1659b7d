import {sharedMessages} from '#/l10n/sharedMessages';

const OFFSETS = [
  ...[-12, -11, -10, -9, -8, -7, -6, -5, -4, -3.5, -3, -2, -1, 0, 1, 2, 3, 3.5, 4, 4.5, 5, 5.5],
  ...[5.75, 6, 7, 8, 9, 9.5, 10, 11, 12],
];

/** Formats an offset as hours and minutes. For example, 5.75 becomes "0545". */
export function formatOffsetDigits(hours: number): string {
  const size = Math.abs(hours);
  return String(Math.floor(size) * 100 + (size % 1) * 60).padStart(4, '0');
}

/** The supported time zones. Each `value` is the UTC offset in hours, as stored in accounts. */
export const TIMEZONES = OFFSETS.map(hours => ({
  value: Number.isInteger(hours) ? hours.toFixed(1) : String(hours),
  label:
    sharedMessages[
      `timezone${hours < 0 ? 'Minus' : ''}${formatOffsetDigits(hours)}` as 'timezone0000'
    ],
}));
