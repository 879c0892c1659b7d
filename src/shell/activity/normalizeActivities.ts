import {isSafeKey, setOwn} from '#/core/records';
import {
  makeSocialProfileRecordId,
  type SocialProfile,
  type SocialProfiles,
} from '#/feed/data/socialProfiles/types';
import type {Activity, ActivityResponse} from './types';

export interface NormalizedActivities {
  entities: {activities: Record<string, Activity>; socialProfiles: SocialProfiles};
  /** The IDs of the activities, in the order of the response. */
  result: string[];
}

/** Separates activities from their profiles. Profiles that occur several times are merged. */
export function normalizeActivities(
  response: readonly ActivityResponse[] | null | undefined,
): NormalizedActivities {
  const validActivities = (response ?? []).filter(activity => isSafeKey(activity?.id));
  const activities: Record<string, Activity> = {};
  const socialProfiles: SocialProfiles = {};

  function extractProfile(profile: SocialProfile): string {
    // If a profile is missing, use an empty ID. An error would hide all activities of the response.
    if (!profile) return '';
    const id = makeSocialProfileRecordId(profile);
    setOwn(socialProfiles, id, {...socialProfiles[id], ...profile});
    return id;
  }

  for (const activity of validActivities) {
    activities[activity.id] = {
      ...activity,
      recipient: extractProfile(activity.recipient),
      reference: extractProfile(activity.reference),
      interactors: (activity.interactors ?? []).map(extractProfile),
      created_at: Number.parseInt(String(activity.created_at), 10) || undefined,
    };
  }
  return {entities: {activities, socialProfiles}, result: validActivities.map(({id}) => id)};
}
