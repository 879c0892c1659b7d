import {formatDecimals, isValue, type Series} from './axis';

/** Adds gaps to the start of a series, so that its last value is in the last column. */
export const alignToEnd = (data: Series, columns: number): Series => [
  ...Array<undefined>(columns - data.length).fill(undefined),
  ...data,
];

export const getPoints = (data: Series) =>
  data.flatMap((value, column) => (isValue(value) ? [{column, value}] : []));

export const linearInterpolate = (a: number, b: number, t: number): number => a + (b - a) * t;

export function getNumUndefinedUntilNextVal(data: Series, from: number): number {
  const next = data.slice(from).findIndex(isValue);
  return next < 0 ? data.length - from : next;
}

/** Fills the gaps between values by linear interpolation. */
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

export const prepareValueToShow = (value: number, isRounded: boolean): string =>
  isRounded ? String(Math.floor(value)) : formatDecimals(value, value <= 10 ? 2 : 1);

/** The position of a dot on a line. `column` can be a fraction between two values. */
export type Point = {column: number; value: number};

/** Returns the value in the finger's column. In a gap, the previous point stays selected. */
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
  const {interpolatedArr: filledSeries, firstvalueI, lastvalueI} = getInterpolatedArray(data);
  const column = Math.min(Math.max(position, firstvalueI), lastvalueI);
  const left = Math.floor(column);
  const leftValue = filledSeries[left];
  if (!isValue(leftValue)) return undefined;
  return {
    column,
    value: linearInterpolate(leftValue, filledSeries[left + 1] ?? leftValue, column - left),
  };
}
