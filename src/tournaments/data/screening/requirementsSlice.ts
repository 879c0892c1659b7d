/*
 * Stores screenings by ID and applies the results of successful requests to them. Loading or
 * enabling a screening stores the response as a whole, while the step mutations go through
 * `updateSteps`, which replaces just the list of steps. The entity's ID comes from the request's
 * args in all these cases, so a step response doesn't need to name its screening.
 */
import type {Draft} from '@reduxjs/toolkit';
import {getOwn} from '#/core/records';
import {storeOne} from '#/core/requests/caseReducers';
import {
  createDomain,
  createEntitiesState,
  setResult,
  storeEntity,
} from '#/core/requests/createDomain';
import type {EntitiesState, SucceededAction} from '#/core/requests/types';
import type {WithScreeningId} from './api';
import {
  createScreeningStep,
  deleteChampionshipScreeningStep,
  editChampionshipScreeningStep,
  editChampionshipScreeningStepsOrder,
  enableChampionshipScreening,
  getChampionshipScreening,
} from './requests';
import type {Screening, ScreeningStep} from './types';

type State = Draft<EntitiesState<Screening>>;

/**
 * Uses `screening_id` from the args as the key, the same one by which `updateSteps` looks the
 * screening up later.
 */
const storeScreening = storeOne<Screening, WithScreeningId>((_, args) => args.screening_id);

/**
 * Passes the current steps to `getNewSteps` and stores the list it returns. Missing or null steps
 * are passed as an empty list, so callbacks can use array methods directly.
 */
function updateSteps(
  state: State,
  action: SucceededAction<WithScreeningId>,
  getNewSteps: (steps: ScreeningStep[]) => ScreeningStep[],
): void {
  const {screening_id} = action.meta.request.args;
  const screening = getOwn(state.entities, screening_id);
  if (screening)
    screening.steps = getNewSteps(Array.isArray(screening.steps) ? screening.steps : []);
  // Runs even if the screening isn't stored, so the request still gets its result when there are
  // no steps to update.
  setResult(state, action, screening_id);
}

export const championshipScreeningRequirements = createDomain(
  'championshipScreeningRequirements',
  createEntitiesState<Screening>(),
)
  .addRequest(getChampionshipScreening, {success: storeScreening})
  .addRequest(enableChampionshipScreening, {success: storeScreening})
  .addRequest(createScreeningStep, {
    success(state, action) {
      const id = action.meta.request.args.screening_id;
      // Without this entity, `updateSteps` would find no screening and the new step would be lost.
      if (!getOwn(state.entities, id)) storeEntity(state, id, {id});
      updateSteps(state, action, steps => (action.payload ? [...steps, action.payload] : steps));
    },
  })
  .addRequest(editChampionshipScreeningStep, {
    success(state, action) {
      const {step_id} = action.meta.request.args;
      updateSteps(state, action, steps =>
        steps.map(step => (step.id === step_id ? {...step, ...action.payload} : step)),
      );
    },
  })
  .addRequest(editChampionshipScreeningStepsOrder, {
    success(state, action) {
      const {stepIdOrder} = action.meta.request.args;
      // Builds the list from the IDs, so the order must name every step to keep. With steps a and
      // b, the order [b, x, a] gives [b, a], because the unknown x adds nothing.
      updateSteps(state, action, steps =>
        stepIdOrder.flatMap(id => steps.find(step => step.id === id) ?? []),
      );
    },
  })
  .addRequest(deleteChampionshipScreeningStep, {
    success(state, action) {
      const {step_id} = action.meta.request.args;
      updateSteps(state, action, steps => steps.filter(step => step.id !== step_id));
    },
  });
