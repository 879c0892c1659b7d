/*
 * Names the values used for brackets, match statuses and compounds, and turns a championship's
 * groups, which are an object keyed by number, into arrays. `findBrackets` builds on
 * `getNumberedGroups` and picks one group for each bracket by its type.
 */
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
  /** The message key of the bracket's name. */
  name: 'upperBracket' | 'lowerBracket' | 'grandFinals';
}

/**
 * The key becomes the number, so `{2: group}` gives one item with `number: 2`. Missing groups give
 * an empty array.
 */
export const getNumberedGroups = (groups: Championship['groups']): NumberedGroup[] =>
  Object.entries(groups ?? {}).map(([key, group]) => ({...group, number: Number(key)}));

/** Returns the brackets of a double-elimination tournament in the order of play. */
export function findBrackets(groups: Championship['groups']): Bracket[] {
  const numberedGroups = getNumberedGroups(groups);
  // JavaScript lists integer keys in ascending order, so the group with the lowest number wins if
  // several have the same type.
  const findByType = (type: string) => numberedGroups.find(group => group.type === type);
  const brackets = [
    ['upperBracket', findByType(BracketType.Simple)],
    ['lowerBracket', findByType(BracketType.Lower)],
    ['grandFinals', findByType(BracketType.Final) ?? findByType(BracketType.SingleFinalBracket)],
  ] as const;
  // A bracket without a matching group is left out, so the result has between zero and three
  // items.
  return brackets.flatMap(([name, group]) => (group ? {...group, name} : []));
}
