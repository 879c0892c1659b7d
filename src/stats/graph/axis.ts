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

/** Like `toFixed`, but always rounds halves up. `(1.005).toFixed(2)` is "1.00". */
export const formatDecimals = (value: number, decimals: number): string =>
  (Math.round(value * 10 ** decimals + ROUNDING_TOLERANCE) / 10 ** decimals).toFixed(decimals);

/** Large numbers are rounded to large units, so that the labels of the axis stay simple. */
function getRoundingUnit(x: number): number {
  if (x > 1000) return 100;
  if (x > 100) return 50;
  if (x > 10) return 5;
  return x >= 1 ? 1 : TENTH;
}
const getBottomRoundingUnit = (x: number) => (x >= 1 && x <= 100 ? 10 : getRoundingUnit(x));
const getSingleValueUnit = (x: number) => (x > 1000 ? 150 : getRoundingUnit(x));

const formatStep = (value: number, unit: number) => formatDecimals(value, unit === TENTH ? 1 : 0);
const roundDown = (x: number, unit: number) =>
  Number(formatStep(Math.floor(x / unit + ROUNDING_TOLERANCE) * unit, unit));
const roundUp = (x: number, unit: number) =>
  Number(formatStep(Math.ceil(x / unit - ROUNDING_TOLERANCE) * unit, unit));

/** Creates an axis with four steps of about the value's size. For 57, the labels are 0 to 220. */
function createSingleValueScale(value: number): Scale {
  const unit = getSingleValueUnit(value);
  const step = Math.round(value / unit) * unit;
  return {steps: [4, 3, 2, 1, 0].map(k => String(k * step)), minValue: 0, maxValue: 4 * step};
}

/**
 * Creates an axis with rounded ends and rounded steps. For values from 12 to 57, the ends are 10 and
 * 60. A quarter of that range is 12.5, which is rounded down to steps of 10.
 */
function createRangeScale(lowest: number, highest: number): Scale {
  const bottomUnit = getBottomRoundingUnit(lowest);
  let bottom = roundDown(lowest, bottomUnit);
  let top = Math.max(roundUp(highest, getRoundingUnit(highest)), 0);
  // If all values are equal, leave some space above and below the line.
  if (bottom === top) {
    bottom -= bottomUnit;
    top += bottomUnit;
  }
  const quarter = (top - bottom) / 4;
  const unit = getRoundingUnit(quarter);
  const interval = Math.max(roundDown(quarter, unit), unit);
  // The last step may lie above `top`.
  const steps = [String(bottom)];
  while (Number(steps[0]) < top) steps.unshift(formatStep(bottom + steps.length * interval, unit));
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

/** Returns a vertical axis that fits the values of all datasets. */
export function prepareData<Set extends {data: Series}>(datasets: readonly Set[]) {
  const allValues = datasets.flatMap(({data}) => data.filter(isValue));
  const maxLength = Math.max(...datasets.map(({data}) => data.length));
  const maxDataset = datasets.find(({data}) => data.length === maxLength);
  return {...createScale(allValues), maxDataset, allValues};
}
