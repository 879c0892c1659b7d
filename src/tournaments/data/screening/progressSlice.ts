import type {Draft} from '@reduxjs/toolkit';
import {getOwn, setOwn} from '#/core/records';
import {storeOne, storeOneUnlessOvertaken} from '#/core/requests/cases';
import {
  createDomain,
  defaultFailureHandler,
  emptyEntities,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import {isOvertaken, noOvertaking, noteChanged, type Overtaking} from '#/core/requests/overtaking';
import type {EntitiesState, FailedAction} from '#/core/requests/types';
import {isNotFound} from '#/core/rest/errors';
import {storePushed} from '../shortPush';
import type {ByProgress} from './api';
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

type State = Draft<EntitiesState<ScreeningProgress> & Overtaking>;

const stepsOf = ({steps}: ScreeningProgress) => (Array.isArray(steps) ? steps.filter(Boolean) : []);

function markStepDone(state: State, screeningId: string, userId: string, stepId: string): void {
  const progress = getOwn(state.entities, screeningId) ?? {
    screening_id: screeningId,
    user_id: userId,
    completed: false,
  };
  const done: StepProgress = {id: stepId, completed: true, status: 'complete'};
  const steps = stepsOf(progress);
  const step = steps.find(({id}) => id === stepId);
  progress.steps = step
    ? steps.map(other => (other === step ? {...step, ...done} : other))
    : [...steps, done];
  setOwn(state.entities, screeningId, progress);
  noteChanged(state, screeningId);
}

function markDone(state: State, screeningId: string): void {
  const progress = getOwn(state.entities, screeningId);
  if (progress) progress.completed = true;
  noteChanged(state, screeningId);
}

const keyOf = (_: ScreeningProgress, {screeningId}: ByProgress) => screeningId;
const storeProgress = storeOne<ScreeningProgress, ByProgress>(keyOf);

const READ = {
  // Coming back from a step that is done outside the app, this read races with the step's push.
  ...storeOneUnlessOvertaken<ScreeningProgress, ByProgress>(keyOf),
  // Without a record the screens begin a new one, so only the service may say that there is none.
  failure(state: State, action: FailedAction<ByProgress>) {
    const {screeningId} = action.meta.request.args;
    if (isNotFound(action.payload) && !isOvertaken(state, action, screeningId))
      delete state.entities[screeningId];
    defaultFailureHandler(state, action);
  },
};

/** How far the signed-in user has come, by screening. */
export const championshipScreeningUserProgress = createDomain('championshipScreeningUserProgress', {
  ...emptyEntities<ScreeningProgress>(),
  ...noOvertaking(),
})
  .addRequest(getUserScreeningProgress, READ)
  .addRequest(refreshUserScreeningProgress, READ)
  .addRequest(createUserScreeningProgress, {success: storeProgress})
  .addRequest(completeChampionshipScreeningStep, {
    success(state, action) {
      const {screening_id, user_id, step_id} = action.meta.request.args;
      markStepDone(state, screening_id, user_id, step_id);
      setResult(state, action, screening_id);
    },
  })
  .addRequest(completeChampionshipScreening, {
    success(state, action) {
      const {screeningId} = action.meta.request.args;
      markDone(state, screeningId);
      setResult(state, action, screeningId);
    },
  })
  .addCase(getUserScreeningProgressAction, (state, {payload}) =>
    storeEntity(state, payload?.screening_id, payload),
  )
  .addCase(completeScreening, (state, {payload}) => markDone(state, payload.screeningId))
  .addCase(completeScreeningStepAction, (state, {payload: {screeningId, userId, stepId}}) => {
    if (screeningId) markStepDone(state, screeningId, userId, stepId);
  })
  .addSocket<ScreeningProgress | undefined>(
    screeningProgressUpdated.dataActionType,
    (state, {payload}) => {
      if (!payload) return;
      // Of a pushed step only the status counts.
      const steps = stepsOf(payload).map(step => ({
        ...step,
        completed: step.status === 'complete',
      }));
      const pushed = payload.steps ? {...payload, steps} : payload;
      storePushed(state, payload.screening_id, pushed, PROGRESS_FIELDS);
    },
  );
