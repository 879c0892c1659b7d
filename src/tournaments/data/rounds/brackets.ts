import type {Championship, ChampionshipGroup} from '../championship/types';

export const BracketType = {
  Simple: 'simpleBracket',
  Lower: 'lowerBracket',
  Final: 'finalBracket',
  SingleFinalBracket: 'singleFinalBracket',
} as const;

export const BracketMatchStatus = {
  Dummy: 'dummy',
  Creating: 'creating',
  Created: 'created',
  Ongoing: 'ongoing',
  Failed: 'failed',
  Finished: 'finished',
  Cancelled: 'cancelled',
  Rescheduled: 'rescheduled',
  Paused: 'paused',
} as const;

export const CompoundType = {
  Single: 'single',
  Upper: 'upper',
  Lower: 'lower',
  Final: 'final',
} as const;

export type NumberedGroup = ChampionshipGroup & {number: number};

export interface Bracket extends NumberedGroup {
  /** The key of its name. */
  name: 'upperBracket' | 'lowerBracket' | 'grandFinals';
}

export const listGroups = (groups: Championship['groups']): NumberedGroup[] =>
  Object.entries(groups ?? {}).map(([key, group]) => ({...group, number: Number(key)}));

/** Those of the three brackets of a double elimination that exist, in the order of play. */
export function findBrackets(groups: Championship['groups']): Bracket[] {
  const all = listGroups(groups);
  const find = (type: string) => all.find(group => group.type === type);
  const named = [
    ['upperBracket', find(BracketType.Simple)],
    ['lowerBracket', find(BracketType.Lower)],
    ['grandFinals', find(BracketType.Final) ?? find(BracketType.SingleFinalBracket)],
  ] as const;
  return named.flatMap(([name, group]) => (group ? {...group, name} : []));
}
