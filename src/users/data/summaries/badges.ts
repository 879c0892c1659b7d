import type {BadgeType, OrganizerBadge} from './types';

export function getBadgeTypeFromMembership(
  memberships?: readonly string[] | null,
): BadgeType | undefined {
  if (!memberships?.length) return undefined;
  if (memberships.length === 1 && memberships[0] === 'free') return undefined;
  return memberships.includes('premium') || memberships.includes('unlimited') ? 'premium' : 'game';
}

const timeOf = (badge: OrganizerBadge) => new Date(badge.created_at).getTime();

/** The newest badge that has a picture; of two that are equally new, the first. */
export function findLatestBadge(
  badges?: readonly OrganizerBadge[] | null,
): OrganizerBadge | undefined {
  const pictured = badges?.filter(badge => badge.badge_url);
  if (!pictured?.length) return undefined;
  return pictured.reduce((latest, badge) => (timeOf(badge) > timeOf(latest) ? badge : latest));
}

export const findBadgeOf = (organizerId: string, badges?: readonly OrganizerBadge[] | null) =>
  badges?.find(badge => badge.organizer_id === organizerId && badge.badge_url);
