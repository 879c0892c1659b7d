import type {ComplexValue} from './types';

export const isComplexType = (value: unknown): value is ComplexValue =>
  typeof value === 'object' && Boolean((value as Partial<ComplexValue> | null)?.name);

/** Checks only the first value, because all values of a list have the same type. */
export const isComplexArrayType = (
  list: readonly unknown[],
  whenEmpty = false,
): list is ComplexValue[] => (list.length === 0 ? whenEmpty : isComplexType(list[0]));
