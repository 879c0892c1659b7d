/*
 * Maintains one progress entity per screening from request responses, plain actions and a socket
 * event. Loading, refreshing and creating store the response, whereas completing a step or a
 * screening edits the stored entity through `markStepCompleted` or `markCompleted`. These two also
 * call `trackChange`, and the failure handler asks `isResponseOutdated` before it deletes
 * anything. The user isn't part of the key, so there is room for only one user's progress per
 * screening.
 */
import type {Draft} from '@reduxjs/toolkit';
import {getOwn, setOwn} from '#/core/records';
import {storeOne} from '#/core/requests/caseReducers';
import {isResponseOutdated, trackChange} from '#/core/requests/changeTracking';
import {
  createDomain,
  createEntitiesState,
  defaultFailureHandler,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, FailedAction} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import {storeUpdate} from '../partialUpdates';
import type {ScreeningProgressArgs} from './api';
import {screeningProgressUpdated} from './events';
import {
  completeChampionshipScreening,
  completeChampionshipScreeningStep,
  completeScreening,
  completeScreeningStepAction,
  createUserScreeningProgress,
  getUserScreeningProgress,
  getUserScreeningProgressAction,
  refreshUserScreeningProgress,
} from './requests';
import {PROGRESS_FIELDS, type ScreeningProgress, type StepProgress} from './types';

type State = Draft<EntitiesState<ScreeningProgress>>;

/**
 * Copes with a missing list and drops empty entries, so callers can read the fields of each step
 * without further checks.
 */
const getSteps = ({steps}: ScreeningProgress) =>
  Array.isArray(steps) ? steps.filter(Boolean) : [];

function markStepCompleted(
  state: State,
  screeningId: string,
  userId: string,
  stepId: string,
): void {
  // If nothing is stored yet, start a minimal progress so that the completed step isn't lost. It
  // then lists only this step.
  const progress = getOwn(state.entities, screeningId) ?? {
    screening_id: screeningId,
    user_id: userId,
    completed: false,
  };
  const completedFields: StepProgress = {id: stepId, completed: true, status: 'complete'};
  const steps = getSteps(progress);
  const storedStep = steps.find(({id}) => id === stepId);
  // Replace a known step in place to keep the order, and append an unknown one. With steps a and
  // b, completing b keeps the list at a, b, while completing c gives a, b, c. Completing a step
  // twice doesn't add it twice.
  progress.steps = storedStep
    ? steps.map(step => (step === storedStep ? {...storedStep, ...completedFields} : step))
    : [...steps, completedFields];
  // Needed for a progress that was created above, because it isn't part of the state yet.
  setOwn(state.entities, screeningId, progress);
  trackChange(state, screeningId);
}

function markCompleted(state: State, screeningId: string): void {
  // Unlike a completed step, a completed screening doesn't create a missing progress. The change
  // is tracked in both cases.
  const progress = getOwn(state.entities, screeningId);
  if (progress) progress.completed = true;
  trackChange(state, screeningId);
}

/**
 * The key comes from the arguments of the request, not from the response.
 */
const storeProgress = storeOne<ScreeningProgress, ScreeningProgressArgs>(
  (_, {screeningId}) => screeningId,
);

const PROGRESS_REDUCERS = {
  success: storeProgress,
  // Delete the stored progress only if the server responds that there is none. After any other
  // error, keep the progress, because the screens would otherwise create a new one.
  failure(state: State, action: FailedAction<ScreeningProgressArgs>) {
    const {screeningId} = action.meta.request.args;
    // The progress may have been created or changed while the request was running, so an outdated
    // "not found" must not delete it.
    if (isNotFound(action.payload) && !isResponseOutdated(state, action, screeningId))
      delete state.entities[screeningId];
    // Runs after any error, whether or not the progress was deleted.
    defaultFailureHandler(state, action);
  },
};

/** The signed-in user's progress, by screening ID. */
export const championshipScreeningUserProgress = createDomain(
  'championshipScreeningUserProgress',
  createEntitiesState<ScreeningProgress>(),
)
  .addRequest(getUserScreeningProgress, PROGRESS_REDUCERS)
  .addRequest(refreshUserScreeningProgress, PROGRESS_REDUCERS)
  .addRequest(createUserScreeningProgress, {success: storeProgress})
  .addRequest(completeChampionshipScreeningStep, {
    success(state, action) {
      // The IDs come from the arguments, because the reducer doesn't read the response. The step
      // is marked as completed only once the server has accepted it.
      const {screening_id, user_id, step_id} = action.meta.request.args;
      markStepCompleted(state, screening_id, user_id, step_id);
      setResult(state, action, screening_id);
    },
  })
  .addRequest(completeChampionshipScreening, {
    success(state, action) {
      const {screeningId} = action.meta.request.args;
      markCompleted(state, screeningId);
      setResult(state, action, screeningId);
    },
  })
  .addCase(getUserScreeningProgressAction, (state, {payload}) =>
    storeEntity(state, payload?.screening_id, payload),
  )
  .addCase(completeScreening, (state, {payload}) => markCompleted(state, payload.screeningId))
  .addCase(completeScreeningStepAction, (state, {payload: {screeningId, userId, stepId}}) => {
    // Without a screening ID there is no key to store the step under.
    if (screeningId) markStepCompleted(state, screeningId, userId, stepId);
  })
  .addSocket<ScreeningProgress | undefined>(
    screeningProgressUpdated.dataActionType,
    (state, {payload}) => {
      if (!payload) return;
      // Steps in events have no `completed` field, so derive it from `status`.
      const steps = getSteps(payload).map(step => ({
        ...step,
        completed: step.status === 'complete',
      }));
      // Pass on an event without steps as it is. Adding the empty array from `getSteps` would make
      // it look like a progress that has no steps.
      const updatedProgress = payload.steps ? {...payload, steps} : payload;
      storeUpdate(state, payload.screening_id, updatedProgress, PROGRESS_FIELDS);
    },
  );
