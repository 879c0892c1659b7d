import {formatDecimals, isValue, type Series} from './axis';

/** Adds gaps to the start of a series, so that its last value is in the last column. */
export const alignToEnd = (data: Series, columns: number): Series => [
  ...Array<undefined>(columns - data.length).fill(undefined),
  ...data,
];

export const getPoints = (data: Series) =>
  data.flatMap((value, column) => (isValue(value) ? [{column, value}] : []));

export const linearInterpolate = (start: number, end: number, share: number): number =>
  start + (end - start) * share;

/** Counts the missing values from column `from` up to the next value or the end of the series. */
export function getNumUndefinedUntilNextVal(data: Series, from: number): number {
  const next = data.slice(from).findIndex(isValue);
  return next < 0 ? data.length - from : next;
}

/**
 * Fills the gaps between values by linear interpolation. `firstvalueI` and `lastvalueI` are the
 * columns of the first and the last value.
 */
export function getInterpolatedArray(data: Series) {
  const interpolatedArr = [...data];
  const points = getPoints(data);
  for (const {column, value} of points) {
    const gapLength = getNumUndefinedUntilNextVal(data, column + 1);
    const nextValue = data[column + gapLength + 1];
    if (!isValue(nextValue)) continue;
    for (let offset = 1; offset <= gapLength; offset++) {
      const share = offset / (gapLength + 1);
      interpolatedArr[column + offset] = linearInterpolate(value, nextValue, share);
    }
  }
  return {
    interpolatedArr,
    firstvalueI: points[0]?.column ?? 0,
    lastvalueI: points.at(-1)?.column ?? 0,
  };
}

/** Formats a value. Small values are shown with more decimals. */
export const prepareValueToShow = (value: number, isRounded: boolean): string =>
  isRounded ? String(Math.floor(value)) : formatDecimals(value, value <= 10 ? 2 : 1);

/** A dot on a line. `column` isn't a whole number if the dot is between two values. */
export type Point = {column: number; value: number};

/**
 * Returns the point in the column at the finger's position. If that column has no value, the
 * previous point stays selected. `position` is measured in columns.
 */
export function snapToColumn(
  data: Series,
  position: number,
  previousPoint?: Point,
): Point | undefined {
  const column = Math.floor(position);
  const value = data[column];
  return isValue(value) ? {column, value} : (previousPoint ?? getPoints(data).at(-1));
}

/** Returns the point of the line at the finger's position, or the nearest end of the line. */
export function interpolateAt(data: Series, position: number): Point | undefined {
  const {
    interpolatedArr: filledSeries,
    firstvalueI: firstColumn,
    lastvalueI: lastColumn,
  } = getInterpolatedArray(data);
  const column = Math.min(Math.max(position, firstColumn), lastColumn);
  const left = Math.floor(column);
  const leftValue = filledSeries[left];
  if (!isValue(leftValue)) return undefined;
  return {
    column,
    value: linearInterpolate(leftValue, filledSeries[left + 1] ?? leftValue, column - left),
  };
}
