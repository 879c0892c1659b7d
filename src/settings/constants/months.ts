/**
 * Builds the list of months in calendar order. A month's number comes from its position, so March
 * gets "3", without a leading zero.
 */
const DAYS_IN_MONTHS = {
  January: 31,
  February: 28,
  March: 31,
  April: 30,
  May: 31,
  June: 30,
  July: 31,
  August: 31,
  September: 30,
  October: 31,
  November: 30,
  December: 31,
};

export const MONTHS = {
  TRANSLATION_PREFIX: 'MONTHS',
  LIST: Object.entries(DAYS_IN_MONTHS).map(([name, days], index) => ({
    name,
    short: name.slice(0, 3),
    number: String(index + 1),
    days,
  })),
};
