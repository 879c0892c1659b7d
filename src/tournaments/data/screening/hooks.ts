/*
 * Connects the screening requests to React components. The hooks fall into two groups, one that
 * reads a user's progress and one that reads the screening itself, and a small factory for each
 * group applies the matching selector. Loading is available both through `createUseRequestHook`
 * and as a dispatchable hook, whereas the requests that change something are available only as
 * dispatchable hooks.
 */
import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import {screeningProgressUpdated} from './events';
import * as requests from './requests';
import type {Screening, ScreeningProgress} from './types';

const selectProgressByRequest = createSelectEntityByRequest<ScreeningProgress>();
const selectScreeningByRequest = createSelectEntityByRequest<Screening>();

/**
 * Generic in arguments and response, because requests with different signatures share the
 * selector. The data comes from the stored progress and is typed as such, whatever the request
 * itself responds.
 */
const createProgressHook = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, selectProgressByRequest);
const createScreeningHook = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, selectScreeningByRequest);

/**
 * Runs the same request as `useGetUserScreeningProgress`, which is the dispatchable hook.
 */
export const useGetUserScreeningProgressRequest = createUseRequestHook(
  requests.getUserScreeningProgress,
  selectProgressByRequest,
);
export const useGetUserScreeningProgress = createProgressHook(requests.getUserScreeningProgress);
export const useRefreshUserScreeningProgress = createProgressHook(
  requests.refreshUserScreeningProgress,
);
export const useCreateUserScreeningProgress = createProgressHook(
  requests.createUserScreeningProgress,
);
/**
 * The reducer records the screening ID as the result of this request, although its argument is
 * named `screening_id` here and `screeningId` in the other progress requests.
 */
export const useCompleteScreeningStep = createProgressHook(
  requests.completeChampionshipScreeningStep,
);
export const useCompleteScreening = createProgressHook(requests.completeChampionshipScreening);
/**
 * Needs no selector, because the progress domain handles the same event and writes its data to the
 * store.
 */
export const useScreeningProgressUpdated = createUseSocketActionHook(screeningProgressUpdated);

export const useGetChampionshipScreening = createUseRequestHook(
  requests.getChampionshipScreening,
  selectScreeningByRequest,
);
/**
 * Here the name ending in `Request` belongs to the dispatchable hook, the reverse of the two hooks
 * that load the progress, so check which one a component needs.
 */
export const useGetScreeningRequest = createScreeningHook(requests.getChampionshipScreening);
export const useEnableScreening = createScreeningHook(requests.enableChampionshipScreening);
export const useCreateScreeningStep = createScreeningHook(requests.createScreeningStep);
export const useEditScreeningStep = createScreeningHook(requests.editChampionshipScreeningStep);
export const useEditScreeningStepsOrder = createScreeningHook(
  requests.editChampionshipScreeningStepsOrder,
);
export const useDeleteScreeningStep = createScreeningHook(requests.deleteChampionshipScreeningStep);
