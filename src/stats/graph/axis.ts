/** Oldest first; `undefined` is a gap. */
export type Series = readonly (number | undefined)[];

export interface Dataset {
  id: string;
  data: Series;
  color: string;
  shadowColor: string;
}

export interface Scale {
  /** The labels, from the top down. */
  steps: string[];
  minValue: number;
  maxValue: number;
}

const PERCENT: Scale = {steps: ['100', '75', '50', '25', '0'], minValue: 0, maxValue: 100};
const QUARTERS: Scale = {steps: ['1.00', '0.75', '0.50', '0.25', '0.00'], minValue: 0, maxValue: 1};
const TENTH = 0.1;
/** Makes up for binary fractions, in which 0.3 / 0.1 is less than 3. */
const SLACK = 1e-9;

export const isValue = (entry: number | undefined): entry is number => Number.isFinite(entry);

/** Halves are rounded up. */
export const withDecimals = (value: number, decimals: number): string =>
  (Math.round(value * 10 ** decimals + SLACK) / 10 ** decimals).toFixed(decimals);

function tier(x: number): number {
  if (x > 1000) return 100;
  if (x > 100) return 50;
  if (x > 10) return 5;
  return x >= 1 ? 1 : TENTH;
}
const bottomTier = (x: number) => (x >= 1 && x <= 100 ? 10 : tier(x));
const singleTier = (x: number) => (x > 1000 ? 150 : tier(x));

const write = (value: number, unit: number) => withDecimals(value, unit === TENTH ? 1 : 0);
const down = (x: number, unit: number) => Number(write(Math.floor(x / unit + SLACK) * unit, unit));
const up = (x: number, unit: number) => Number(write(Math.ceil(x / unit - SLACK) * unit, unit));

function scaleAround(value: number): Scale {
  const step = Math.round(value / singleTier(value)) * singleTier(value);
  return {steps: [4, 3, 2, 1, 0].map(k => String(k * step)), minValue: 0, maxValue: 4 * step};
}

function scaleBetween(lowest: number, highest: number): Scale {
  let bottom = down(lowest, bottomTier(lowest));
  let top = Math.max(up(highest, tier(highest)), 0);
  // A flat series gets room on both sides.
  if (bottom === top) {
    bottom -= bottomTier(lowest);
    top += bottomTier(lowest);
  }
  const span = (top - bottom) / 4;
  const unit = tier(span);
  const interval = Math.max(down(span, unit), unit);
  const steps = [String(bottom)];
  while (Number(steps[0]) < top) steps.unshift(write(bottom + steps.length * interval, unit));
  return {steps, minValue: bottom, maxValue: Number(steps[0])};
}

function scaleOf(values: number[]): Scale {
  if (!values.length) return PERCENT;
  const lowest = Math.min(...values);
  const highest = Math.max(...values);
  if (lowest >= 0 && highest <= 1) return QUARTERS;
  return values.length === 1 && lowest > 0 ? scaleAround(lowest) : scaleBetween(lowest, highest);
}

/** The axis that holds all these datasets. */
export function prepareData<Set extends {data: Series}>(datasets: readonly Set[]) {
  const allValues = datasets.flatMap(({data}) => data.filter(isValue));
  const most = Math.max(...datasets.map(({data}) => data.length));
  const maxDataset = datasets.find(({data}) => data.length === most);
  return {...scaleOf(allValues), maxDataset, allValues};
}
