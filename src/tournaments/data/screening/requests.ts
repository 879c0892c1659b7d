import {createAction} from '@reduxjs/toolkit';
import {createRequest, createWrite} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import {screeningApi as api} from './api';
import type {Screening, ScreeningProgress, ScreeningStep} from './types';

const REQUIREMENTS = 'championshipScreeningRequirements';
const PROGRESS = 'championshipScreeningUserProgress';

type ArgsOf<K extends keyof typeof api> = Parameters<(typeof api)[K]>[0];

export const getChampionshipScreening = createRequest(
  REQUIREMENTS,
  'getChampionshipScreening',
  extractPayload<ArgsOf<'getScreening'>, Screening>(api.getScreening),
);
export const enableChampionshipScreening = createWrite(
  REQUIREMENTS,
  'enableChampionshipScreening',
  extractPayload<ArgsOf<'enable'>, Screening>(api.enable),
);
export const createScreeningStep = createWrite(
  REQUIREMENTS,
  'createScreeningStep',
  extractPayload<ArgsOf<'createStep'>, ScreeningStep | undefined>(api.createStep),
);
export const editChampionshipScreeningStep = createWrite(
  REQUIREMENTS,
  'editChampionshipScreeningStep',
  extractPayload<ArgsOf<'editStep'>, Partial<ScreeningStep> | undefined>(api.editStep),
);
export const editChampionshipScreeningStepsOrder = createWrite(
  REQUIREMENTS,
  'editChampionshipScreeningStepsOrder',
  extractPayload(api.orderSteps),
);
export const deleteChampionshipScreeningStep = createWrite(
  REQUIREMENTS,
  'deleteChampionshipScreeningStep',
  extractPayload(api.deleteStep),
);

export const getUserScreeningProgress = createRequest(
  PROGRESS,
  'getUserScreeningProgress',
  extractRecord<ArgsOf<'getProgress'>, ScreeningProgress>(api.getProgress),
  {defaultOptions: {staleTime: 0}},
);
export const refreshUserScreeningProgress = createWrite(
  PROGRESS,
  'refreshUserScreeningProgress',
  extractPayload<ArgsOf<'refreshProgress'>, ScreeningProgress>(api.refreshProgress),
);
export const createUserScreeningProgress = createWrite(
  PROGRESS,
  'createUserScreeningProgress',
  extractPayload<ArgsOf<'createProgress'>, ScreeningProgress>(api.createProgress),
);
export const completeChampionshipScreeningStep = createWrite(
  PROGRESS,
  'completeChampionshipScreeningStep',
  extractPayload(api.completeStep),
);
export const completeChampionshipScreening = createWrite(
  PROGRESS,
  'completeChampionshipScreening',
  extractPayload(api.complete),
);

// The same changes, without a call.
export const getUserScreeningProgressAction = createAction<ScreeningProgress>(
  'getUserScreeningProgressAction',
);
export const completeScreening = createAction<{screeningId: string}>('completeScreening');
export const completeScreeningStepAction = createAction<{
  screeningId?: string;
  stepId: string;
  userId: string;
}>('completeScreeningStep');
