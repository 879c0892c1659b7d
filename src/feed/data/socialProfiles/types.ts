/** A player, organizer, team or similar, as returned by the APIs for posts and follows. */
export interface SocialProfile {
  id: string;
  /** For example "user", "organizer" or "team". */
  type: string;
  name?: string;
  avatar?: string;
  verified?: boolean;
}

export type SocialProfiles = Record<string, SocialProfile>;

/** Returns the key under which a profile is stored. */
export const makeSocialProfileRecordId = ({id, type}: Pick<SocialProfile, 'id' | 'type'>) =>
  `${id}_${type}`;

/**
 * Returns the ID of a profile. The profile's feed has the same ID. For an empty object, returns the
 * ID of the home feed.
 */
export const makeSocialProfileId = ({id = 'feed', type = 'user'}: Partial<SocialProfile>) =>
  makeSocialProfileRecordId({id, type});
