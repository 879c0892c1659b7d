/*
 * Declares the requests and mutations for championship screenings in two domains, one for a
 * screening with its steps and one for a user's progress in it. Each declaration ties a domain and
 * a request name to an API function, whose response is unwrapped by `extractPayload` or
 * `extractRecord`. The reducers in the requirements slice handle the success of the first group,
 * and take IDs from the request's args as well as data from the payload.
 */
import {createAction} from '@reduxjs/toolkit';
import {createMutation, createRequest} from '#/core/requests/createRequest';
import {extractPayload, extractRecord} from '#/core/rest/extract';
import {screeningApi as api} from './api';
import type {Screening, ScreeningProgress, ScreeningStep} from './types';

/**
 * The same string names the domain in the requirements slice and the state key that the selectors
 * read, so these must stay equal.
 */
const REQUIREMENTS = 'championshipScreeningRequirements';
const PROGRESS = 'championshipScreeningUserProgress';

/**
 * Takes the args type from the API function's first parameter, so a changed signature in the API
 * shows up here as a type error.
 */
type ApiArgs<K extends keyof typeof api> = Parameters<(typeof api)[K]>[0];

export const getChampionshipScreening = createRequest(
  REQUIREMENTS,
  'getChampionshipScreening',
  extractPayload<ApiArgs<'getScreening'>, Screening>(api.getScreening),
);
export const enableChampionshipScreening = createMutation(
  REQUIREMENTS,
  'enableChampionshipScreening',
  extractPayload<ApiArgs<'enable'>, Screening>(api.enable),
);
/**
 * The payload can be undefined. The reducer then leaves the list of steps as it is.
 */
export const createScreeningStep = createMutation(
  REQUIREMENTS,
  'createScreeningStep',
  extractPayload<ApiArgs<'createStep'>, ScreeningStep | undefined>(api.createStep),
);
/**
 * The response may hold only some of the step's fields. The reducer spreads it over the stored
 * step, so fields that are absent keep their values.
 */
export const editChampionshipScreeningStep = createMutation(
  REQUIREMENTS,
  'editChampionshipScreeningStep',
  extractPayload<ApiArgs<'editStep'>, Partial<ScreeningStep> | undefined>(api.editStep),
);
/**
 * The reducer doesn't read this payload. It takes the new order from `stepIdOrder` in the args.
 */
export const editChampionshipScreeningStepsOrder = createMutation(
  REQUIREMENTS,
  'editChampionshipScreeningStepsOrder',
  extractPayload(api.orderSteps),
);
export const deleteChampionshipScreeningStep = createMutation(
  REQUIREMENTS,
  'deleteChampionshipScreeningStep',
  extractPayload(api.deleteStep),
);

/**
 * The stale time is 0 because progress can change on the server, which deletes it when the user
 * leaves the tournament.
 */
export const getUserScreeningProgress = createRequest(
  PROGRESS,
  'getUserScreeningProgress',
  extractRecord<ApiArgs<'getProgress'>, ScreeningProgress>(api.getProgress),
  {defaultOptions: {staleTime: 0}},
);
export const refreshUserScreeningProgress = createMutation(
  PROGRESS,
  'refreshUserScreeningProgress',
  extractPayload<ApiArgs<'refreshProgress'>, ScreeningProgress>(api.refreshProgress),
);
export const createUserScreeningProgress = createMutation(
  PROGRESS,
  'createUserScreeningProgress',
  extractPayload<ApiArgs<'createProgress'>, ScreeningProgress>(api.createProgress),
);
export const completeChampionshipScreeningStep = createMutation(
  PROGRESS,
  'completeChampionshipScreeningStep',
  extractPayload(api.completeStep),
);
export const completeChampionshipScreening = createMutation(
  PROGRESS,
  'completeChampionshipScreening',
  extractPayload(api.complete),
);

// These actions change the store like the requests above, but don't send anything.
export const getUserScreeningProgressAction = createAction<ScreeningProgress>(
  'getUserScreeningProgressAction',
);
export const completeScreening = createAction<{screeningId: string}>('completeScreening');
/**
 * The action type has no "Action" suffix, unlike the constant, which matters to code that matches
 * actions by their type string.
 */
export const completeScreeningStepAction = createAction<{
  screeningId?: string;
  stepId: string;
  userId: string;
}>('completeScreeningStep');
