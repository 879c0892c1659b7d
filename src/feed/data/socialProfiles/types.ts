/** A player, organizer or thing as the social services name it. */
export interface SocialProfile {
  id: string;
  /** "user", "organizer", "team" and so on. */
  type: string;
  name?: string;
  avatar?: string;
  verified?: boolean;
}

export type SocialProfiles = Record<string, SocialProfile>;

/** The key under which a profile is stored. */
export const makeSocialProfileRecordId = ({id, type}: Pick<SocialProfile, 'id' | 'type'>) =>
  `${id}_${type}`;

/** The key of a profile, and of its feed. Without an id it is the feed of everybody. */
export const makeSocialProfileId = ({id = 'feed', type = 'user'}: Partial<SocialProfile>) =>
  makeSocialProfileRecordId({id, type});
