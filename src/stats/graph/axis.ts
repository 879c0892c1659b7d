/** The values from oldest to newest. `undefined` stands for a match without a value. */
export type Series = readonly (number | undefined)[];

export interface Dataset {
  id: string;
  data: Series;
  color: string;
  shadowColor: string;
}

export interface Scale {
  /** The labels of the axis from top to bottom. */
  steps: string[];
  minValue: number;
  maxValue: number;
}

const PERCENT_SCALE: Scale = {steps: ['100', '75', '50', '25', '0'], minValue: 0, maxValue: 100};
const FRACTION_SCALE: Scale = {
  steps: ['1.00', '0.75', '0.50', '0.25', '0.00'],
  minValue: 0,
  maxValue: 1,
};
const TENTH = 0.1;
/** Compensates for floating-point errors. For example, 0.3 / 0.1 is slightly less than 3. */
const ROUNDING_TOLERANCE = 1e-9;

export const isValue = (entry: number | undefined): entry is number => Number.isFinite(entry);

/**
 * Like `toFixed`, but always rounds halves up. For example, 1.005 becomes "1.01", while
 * `(1.005).toFixed(2)` returns "1.00".
 */
export const formatDecimals = (value: number, decimals: number): string =>
  (Math.round(value * 10 ** decimals + ROUNDING_TOLERANCE) / 10 ** decimals).toFixed(decimals);

/**
 * Returns the unit to which a number on the axis is rounded. For example, 57 is rounded to a
 * multiple of 5. Larger numbers have larger units, so that the labels stay simple.
 */
function getRoundingUnit(x: number): number {
  if (x > 1000) return 100;
  if (x > 100) return 50;
  if (x > 10) return 5;
  return x >= 1 ? 1 : TENTH;
}
/** Like `getRoundingUnit`, but for the lower end of the axis. */
const getBottomRoundingUnit = (x: number) => (x >= 1 && x <= 100 ? 10 : getRoundingUnit(x));
/** Like `getRoundingUnit`, but for a graph that has only one value. */
const getSingleValueUnit = (x: number) => (x > 1000 ? 150 : getRoundingUnit(x));

const formatStep = (value: number, unit: number) => formatDecimals(value, unit === TENTH ? 1 : 0);
const roundDown = (x: number, unit: number) =>
  Number(formatStep(Math.floor(x / unit + ROUNDING_TOLERANCE) * unit, unit));
const roundUp = (x: number, unit: number) =>
  Number(formatStep(Math.ceil(x / unit - ROUNDING_TOLERANCE) * unit, unit));

/**
 * Creates the axis for a single value. The value is rounded and used as the distance between the
 * labels. For 57, the labels are 0, 55, 110, 165 and 220.
 */
function createSingleValueScale(value: number): Scale {
  const unit = getSingleValueUnit(value);
  const step = Math.round(value / unit) * unit;
  return {
    steps: [4, 3, 2, 1, 0].map(multiplier => String(multiplier * step)),
    minValue: 0,
    maxValue: 4 * step,
  };
}

/**
 * Creates an axis for values between `lowest` and `highest`. For values from 12 to 57, the axis
 * goes from 10 to 60. A quarter of that range is 12.5, which is rounded down to 10, so there is a
 * label every 10 units.
 */
function createRangeScale(lowest: number, highest: number): Scale {
  const bottomUnit = getBottomRoundingUnit(lowest);
  let bottom = roundDown(lowest, bottomUnit);
  // The axis reaches at least up to 0, even if all values are negative.
  let top = Math.max(roundUp(highest, getRoundingUnit(highest)), 0);
  // If all values are equal, leave some space above and below the line.
  if (bottom === top) {
    bottom -= bottomUnit;
    top += bottomUnit;
  }
  const quarter = (top - bottom) / 4;
  const intervalUnit = getRoundingUnit(quarter);
  const interval = Math.max(roundDown(quarter, intervalUnit), intervalUnit);
  // Add labels until `top` is reached. The last label can lie above `top`.
  const steps = [String(bottom)];
  while (Number(steps[0]) < top)
    steps.unshift(formatStep(bottom + steps.length * interval, intervalUnit));
  return {steps, minValue: bottom, maxValue: Number(steps[0])};
}

function createScale(values: number[]): Scale {
  if (!values.length) return PERCENT_SCALE;
  const lowest = Math.min(...values);
  const highest = Math.max(...values);
  if (lowest >= 0 && highest <= 1) return FRACTION_SCALE;
  return values.length === 1 && lowest > 0
    ? createSingleValueScale(lowest)
    : createRangeScale(lowest, highest);
}

/**
 * Returns the scale of the vertical axis. It fits the values of all datasets. `maxDataset` is the
 * dataset with the most entries.
 */
export function prepareData<Set extends {data: Series}>(datasets: readonly Set[]) {
  const allValues = datasets.flatMap(({data}) => data.filter(isValue));
  const maxLength = Math.max(...datasets.map(({data}) => data.length));
  const maxDataset = datasets.find(({data}) => data.length === maxLength);
  return {...createScale(allValues), maxDataset, allValues};
}
