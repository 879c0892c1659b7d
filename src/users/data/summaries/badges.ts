/*
 * Derives from a user's summary which badge to show, either by membership or from the list of
 * organizer badges. Missing, null and empty lists all give undefined.
 */
import type {BadgeType, OrganizerBadge} from './types';

export function getBadgeTypeFromMembership(
  memberships?: readonly string[] | null,
): BadgeType | undefined {
  if (!memberships?.length) return undefined;
  // A lone `free` gives no badge, but `free` next to another membership does: `['free', 'plus']`
  // gives `game`.
  if (memberships.length === 1 && memberships[0] === 'free') return undefined;
  return memberships.includes('premium') || memberships.includes('unlimited') ? 'premium' : 'game';
}

/**
 * Compares instants rather than strings, since the dates can have different UTC offsets.
 */
const getCreationTime = (badge: OrganizerBadge) => new Date(badge.created_at).getTime();

/** Returns the newest badge with an image, or the first one if several are equally new. */
export function findLatestBadge(
  badges?: readonly OrganizerBadge[] | null,
): OrganizerBadge | undefined {
  const badgesWithImage = badges?.filter(badge => badge.badge_url);
  if (!badgesWithImage?.length) return undefined;
  return badgesWithImage.reduce((latest, badge) =>
    getCreationTime(badge) > getCreationTime(latest) ? badge : latest,
  );
}

/**
 * Returns the first match in list order, which needn't be the newest.
 */
export const findOrganizerBadge = (
  organizerId: string,
  badges?: readonly OrganizerBadge[] | null,
) => badges?.find(badge => badge.organizer_id === organizerId && badge.badge_url);
