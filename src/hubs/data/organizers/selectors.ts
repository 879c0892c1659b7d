/*
 * Reads single organizers from the store and derives whether one is verified. The selectors all
 * build on `selectOrganizer`, so they find the organizer by the same `organizerId` argument.
 */
import type {RootState} from '#/app/rootReducer';
import {makeEntitySelector, makeRecordPropSelector} from '#/core/store/recordStoreHelpers';
import type {WithOrganizerId} from './types';

/** Organizers in tiers 1 to 3 are verified. Organizers without a tier have the value 0. */
const FIRST_UNVERIFIED_TIER = 4;

export const selectOrganizer = makeEntitySelector('organizers', 'organizerId');

const createOrganizerFieldSelector = makeRecordPropSelector(selectOrganizer);

export const selectOrganizerName = createOrganizerFieldSelector('name');
export const selectOrganizerCover = createOrganizerFieldSelector('cover');
export const selectOrganizerAvatar = createOrganizerFieldSelector('avatar');
export const selectOrganizerAllowedPlatforms = createOrganizerFieldSelector('allowedPlatforms');

export function selectOrganizerIsVerified(
  state: RootState,
  args: Partial<WithOrganizerId>,
): boolean {
  const level = selectOrganizer(state, args)?.tier?.level;
  // The level must be truthy first, because 0 means no tier but is also less than 4. Level 3 gives
  // true, while 0, 4 or a missing organizer gives false.
  return level ? level < FIRST_UNVERIFIED_TIER : false;
}
