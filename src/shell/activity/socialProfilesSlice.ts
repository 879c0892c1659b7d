/*
 * Collects profiles from sessions, notifications and social requests in one map. The session
 * account replaces its entry, relationships merge into theirs, and the other sources only fill
 * gaps, so the order of responses can decide which version of a profile stays.
 */
import type {Draft} from '@reduxjs/toolkit';
import {FETCH_CURRENT_SESSION_SUCCESS} from '#/auth/session/actions';
import type {SessionRecord} from '#/auth/session/types';
import {createReducer} from '#/core/store/createReducer';
import type {normalizeOwnProfiles, normalizeRelationships} from '#/feed/data/normalize';
import {fetchProfilesV2, fetchRelationships} from '#/feed/data/socialActions';
import {
  makeSocialProfileId,
  type SocialProfile,
  type SocialProfiles,
} from '#/feed/data/socialProfiles/types';
import {
  FETCH_ACTIVITY_LIST_SUCCESS,
  FETCH_ACTIVITY_RECIPIENTS_COUNT_SUCCESS,
} from './legacyRequests';
import type {NormalizedActivities} from './normalizeActivities';
import type {ActivityRecipientCount} from './types';

type RelationshipsPayload = {relationships?: ReturnType<typeof normalizeRelationships>};

function addMissingProfiles(
  state: Draft<SocialProfiles>,
  profiles: readonly SocialProfile[],
): void {
  // An existing entry wins: if a profile is stored as "Ann" and a later list calls it "Anna",
  // "Ann" remains.
  for (const profile of profiles) state[makeSocialProfileId(profile)] ??= profile;
}

function storeAccount(state: Draft<SocialProfiles>, account: SessionRecord | null): void {
  // Without an account the map stays as it is; earlier profiles aren't removed.
  if (!account) return;
  const {guid: id, nickname: name, avatar, verified} = account;
  const profile = {id, type: 'user', name, avatar, verified};
  // Replaces the whole entry, so fields from other sources are lost.
  state[makeSocialProfileId(profile)] = profile;
}

/** Profiles by ID, such as the user's own profiles and the profiles in notifications. */
export const socialProfiles = createReducer<SocialProfiles>(
  {},
  {
    [FETCH_CURRENT_SESSION_SUCCESS]: storeAccount,
    SET_ACCOUNT: storeAccount,
    [FETCH_ACTIVITY_RECIPIENTS_COUNT_SUCCESS](state, recipients: ActivityRecipientCount[]) {
      // The unread count isn't part of a profile, so it is dropped first.
      addMissingProfiles(
        state,
        recipients.map(({count: _, ...profile}) => profile),
      );
    },
    [FETCH_ACTIVITY_LIST_SUCCESS](state, {entities}: NormalizedActivities) {
      addMissingProfiles(state, Object.values(entities.socialProfiles));
    },
    [fetchProfilesV2.SUCCESS](state, {profiles}: ReturnType<typeof normalizeOwnProfiles>) {
      addMissingProfiles(
        state,
        profiles.map(own => own.socialProfile),
      );
    },
    [fetchRelationships.SUCCESS](state, {relationships}: RelationshipsPayload) {
      for (const [id, {profile}] of Object.entries(relationships?.entities.relationships ?? {})) {
        // New fields override stored ones, and the rest is kept. Spreading an undefined entry is
        // harmless, so unknown profiles are added.
        state[id] = {...state[id], ...profile};
      }
    },
  },
);
