import {createUseDispatchableRequestHook} from '#/core/requests/createUseDispatchableRequestHook';
import {createUseRequestHook} from '#/core/requests/createUseRequestHook';
import {createUseSocketActionHook} from '#/core/requests/createUseSocketActionHook';
import {createSelectEntityByRequest} from '#/core/requests/selectors';
import type {RequestThunk} from '#/core/requests/types';
import {screeningProgressUpdated} from './events';
import * as requests from './requests';
import type {Screening, ScreeningProgress} from './types';

const progress = createSelectEntityByRequest<ScreeningProgress>();
const screening = createSelectEntityByRequest<Screening>();

const ofProgress = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, progress);
const ofScreening = <A, R>(thunk: RequestThunk<A, R>) =>
  createUseDispatchableRequestHook(thunk, screening);

export const useGetUserScreeningProgressRequest = createUseRequestHook(
  requests.getUserScreeningProgress,
  progress,
);
export const useGetUserScreeningProgress = ofProgress(requests.getUserScreeningProgress);
export const useRefreshUserScreeningProgress = ofProgress(requests.refreshUserScreeningProgress);
export const useCreateUserScreeningProgress = ofProgress(requests.createUserScreeningProgress);
export const useCompleteScreeningStep = ofProgress(requests.completeChampionshipScreeningStep);
export const useCompleteScreening = ofProgress(requests.completeChampionshipScreening);
export const useScreeningProgressUpdated = createUseSocketActionHook(screeningProgressUpdated);

export const useGetChampionshipScreening = createUseRequestHook(
  requests.getChampionshipScreening,
  screening,
);
export const useGetScreeningRequest = ofScreening(requests.getChampionshipScreening);
export const useEnableScreening = ofScreening(requests.enableChampionshipScreening);
export const useCreateScreeningStep = ofScreening(requests.createScreeningStep);
export const useEditScreeningStep = ofScreening(requests.editChampionshipScreeningStep);
export const useEditScreeningStepsOrder = ofScreening(requests.editChampionshipScreeningStepsOrder);
export const useDeleteScreeningStep = ofScreening(requests.deleteChampionshipScreeningStep);
