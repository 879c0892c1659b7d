import type {ComplexValue} from './types';

export const isComplexType = (value: unknown): value is ComplexValue =>
  typeof value === 'object' && Boolean((value as Partial<ComplexValue> | null)?.name);

/** The values of a list are of one kind, so its first tells. */
export const isComplexArrayType = (
  list: readonly unknown[],
  whenEmpty = false,
): list is ComplexValue[] => (list.length === 0 ? whenEmpty : isComplexType(list[0]));
