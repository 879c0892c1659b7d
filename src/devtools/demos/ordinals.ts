export interface PlacementGroup {
  /** The first and the last place that the group shares. */
  bounds: {left: number; right: number};
  placements: {id: string; name: string; avatar?: string}[];
}

const SUFFIXES: Record<number, string> = {1: 'st', 2: 'nd', 3: 'rd'};

/** 1st, 2nd, 3rd, 4th, but 11th, 12th and 13th. */
export function ordinal_suffix_of(n: number): string {
  const isTeen = Math.floor((n % 100) / 10) === 1;
  return `${n}${(!isTeen && SUFFIXES[n % 10]) || 'th'}`;
}

export const getBounds = ({left, right}: PlacementGroup['bounds']) =>
  [...new Set([left, right])].map(ordinal_suffix_of).join(' - ');
