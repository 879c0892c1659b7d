/*
 * Turns the requests and socket actions of this folder into React hooks. Each request is paired
 * with a selector that reads the entities belonging to that request from the store, so components
 * get entities instead of the raw response.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {activityUnreadCountEvent, unreadActivityCountUpdated} from './events';
import type {UnreadCount} from './recipientsSlice';
import {
  getActivityList,
  getActivityRecipientsCount,
  markActivitiesAsRead,
  markActivityAsRead,
  markActivityTakeoverAsRead,
} from './requests';
import type {Activity} from './types';

export const useGetActivityList = createUseDispatchableRequestHook(
  getActivityList,
  createSelectEntityListByRequest<Activity>(),
);
/**
 * This request concerns one activity, so its selector returns a single entity instead of a list.
 */
export const useMarkActivityAsRead = createUseDispatchableRequestHook(
  markActivityAsRead,
  createSelectEntityByRequest<Activity>(),
);
export const useMarkActivitiesAsRead = createUseDispatchableRequestHook(
  markActivitiesAsRead,
  createSelectEntityListByRequest<Activity>(),
);
export const useUnreadActivityCountUpdated = createUseSocketActionHook(unreadActivityCountUpdated);

/**
 * The type argument has to fit the domain of the request. This request and the takeover one belong
 * to `activityRecipients`, which stores `UnreadCount`.
 */
export const useGetActivityRecipientsCount = createUseRequestHook(
  getActivityRecipientsCount,
  createSelectEntityListByRequest<UnreadCount>(),
);
/**
 * Follows the same realtime event as `useUnreadActivityCountUpdated`, but for the other domain.
 * The recipients slice handles the actions of both.
 */
export const useActivityUnreadCountUpdated = createUseSocketActionHook(activityUnreadCountEvent);
export const useDispatchableMarkActivityTakeoverAsRead = createUseDispatchableRequestHook(
  markActivityTakeoverAsRead,
  createSelectEntityListByRequest<UnreadCount>(),
);
