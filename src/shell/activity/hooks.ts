import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {
  createSelectEntityByRequest,
  createSelectEntityListByRequest,
} from '#/core/requests/selectors';
import {unreadActivityCountUpdated} from './events';
import {getActivityList, markActivitiesAsRead, markActivityAsRead} from './requests';
import type {Activity} from './types';

export const useGetActivityList = createUseDispatchableRequestHook(
  getActivityList,
  createSelectEntityListByRequest<Activity>(),
);
export const useMarkActivityAsRead = createUseDispatchableRequestHook(
  markActivityAsRead,
  createSelectEntityByRequest<Activity>(),
);
export const useMarkActivitiesAsRead = createUseDispatchableRequestHook(
  markActivitiesAsRead,
  createSelectEntityListByRequest<Activity>(),
);
export const useUnreadActivityCountUpdated = createUseSocketActionHook(unreadActivityCountUpdated);
