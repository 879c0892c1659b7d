import type {LineUp} from './types';

export const ROLE_LISTS = ['roster', 'substitutes', 'coaches'] as const;

/** Whether the user belongs to this tournament entry (`subscription`), in any role. */
export const includesUser = (subscription: LineUp, userId?: string): boolean =>
  userId !== undefined &&
  ROLE_LISTS.some(list => Array.isArray(subscription[list]) && subscription[list].includes(userId));
