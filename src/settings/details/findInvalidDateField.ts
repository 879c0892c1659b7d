import {DateTime} from 'luxon';
import type {BirthDate} from '#/auth/session/types';

const EARLIEST_YEAR = 1900;

/**
 * Returns the field that makes this date of birth impossible, or undefined if the date is valid.
 * `date` is the day of the month.
 */
export function findInvalidDateField(
  {date, month, year}: Required<BirthDate>,
  today: DateTime,
): 'date' | 'year' | undefined {
  if (!/^\d{4}$/.test(year) || Number(year) < EARLIEST_YEAR || Number(year) > today.year)
    return 'year';
  if (!/^\d{1,2}$/.test(date)) return 'date';
  const birthday = DateTime.local(Number(year), Number(month), Number(date));
  return birthday.isValid && birthday <= today ? undefined : 'date';
}
