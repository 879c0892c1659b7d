/*
 * Reads activities and unread counts from the store. Activities are stored by ID, and a separate
 * index lists the IDs for each recipient; the recipient's selector joins the two, skips IDs
 * without a stored activity and sorts a new array, so the index keeps its order.
 */
import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';
import {selectCurrentUserId} from '#/auth/currentUser/account';
import {createStableSelector} from '#/core/store/createStableSelector';
import {makeSocialProfileId} from '#/feed/data/socialProfiles/types';
import type {Activity} from './types';

interface WithRecipientId {
  recipientId: string;
}

/**
 * One shared array, so a recipient without an index gets the same reference each time and
 * components don't render again for nothing.
 */
const NO_ACTIVITIES: readonly Activity[] = [];

export const selectActivities = (state: RootState) => state.activities_next.entities;

export const selectActivity = (
  state: RootState,
  {activityId}: {activityId: string},
): Activity | undefined => selectActivities(state)[activityId];

/**
 * Undefined means that the index has no entry for this recipient.
 */
export const selectRecipientActivityIds = (
  state: RootState,
  {recipientId}: WithRecipientId,
): string[] | undefined => state.activities_next.indexes.byRecipient.index[recipientId];

/** Creates a selector for a recipient's activities, newest first. */
export const makeSelectActivitiesByRecipientId = () =>
  createStableSelector([selectActivities, selectRecipientActivityIds], (activities, ids) =>
    ids
      ? ids
          .flatMap(id => activities[id] ?? [])
          .sort((a, b) => (b.created_at ?? 0) - (a.created_at ?? 0))
      : NO_ACTIVITIES,
  );

export const selectRecipients = (state: RootState) => state.activityRecipients.entities;

/**
 * Undefined means that the recipient isn't stored, which differs from a count of 0.
 */
export const selectRecipientUnreadCount = (
  state: RootState,
  {recipientId}: WithRecipientId,
): number | undefined => selectRecipients(state)[recipientId]?.count;

export const selectRecipientsList = createSelector([selectRecipients], recipients =>
  Object.values(recipients).filter(Boolean),
);

/** Returns the number of the user's unread activities, or 0 if it isn't known yet. */
export const selectCurrentUserUnreadCount = (state: RootState): number =>
  selectRecipientUnreadCount(state, {
    recipientId: makeSocialProfileId({id: selectCurrentUserId(state)}),
  }) ?? 0;
