export interface PlacementGroup {
  /** The first and last place that the group shares, such as 3 and 4. */
  bounds: {left: number; right: number};
  placements: {id: string; name: string; avatar?: string}[];
}

const SUFFIXES: Record<number, string> = {1: 'st', 2: 'nd', 3: 'rd'};

/** Returns "1st", "2nd", "3rd" and "4th", but "11th", "12th" and "13th". */
export function ordinal_suffix_of(n: number): string {
  const isTeen = Math.floor((n % 100) / 10) === 1;
  return `${n}${(!isTeen && SUFFIXES[n % 10]) || 'th'}`;
}

/** Returns "3rd - 4th" for a group that shares several places, and "1st" for a single place. */
export const getBounds = ({left, right}: PlacementGroup['bounds']) =>
  [...new Set([left, right])].map(ordinal_suffix_of).join(' - ');
