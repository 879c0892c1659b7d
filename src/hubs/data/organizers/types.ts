/**
 * Describes organizers and their sponsors. `OrganizerType` is both an object of constants and the
 * union of their values, so `OrganizerType.User` works in code and 'user' is checked as a type.
 */
export const OrganizerType = {User: 'user', Organization: 'organization'} as const;
export type OrganizerType = (typeof OrganizerType)[keyof typeof OrganizerType];

export interface Sponsor {
  guid?: string;
  name?: string;
  url?: string;
}

/** A user or organization that runs hubs and tournaments. */
export interface Organizer {
  guid: string;
  name?: string;
  type?: OrganizerType;
  avatar?: string;
  cover?: string;
  tier?: {level?: number} | null;
  allowedPlatforms?: string[] | null;
  zelvanPoints?: number;
  sponsors?: Sponsor[] | null;
}

export interface WithOrganizerId {
  organizerId: string;
}
