import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';

export const selectFriendRequests = (state: RootState) => state.friendRequests.entities;
export const selectFriendRequestsCount = (state: RootState) => state.friendRequestsCount.entity;

/** Creates a selector for the friend requests, in the order in which they were stored. */
export const makeSelectFriendRequests = () =>
  createSelector([selectFriendRequests], requests => Object.values(requests));
