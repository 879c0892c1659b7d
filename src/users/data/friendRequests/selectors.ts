import {createSelector} from '@reduxjs/toolkit';
import type {RootState} from '#/app/rootReducer';

export const selectFriendRequests = (state: RootState) => state.friendRequests.entities;
export const selectFriendRequestsCount = (state: RootState) => state.friendRequestsCount.entity;

/** In the order in which they became known. */
export const makeSelectFriendRequests = () =>
  createSelector([selectFriendRequests], requests => Object.values(requests));
